/**
 * Converts values to text and back, including what JSON loses: undefined members, dates, bytes, NaN
 * and infinities. Its source is also injected into pages, so it must not use anything from outside.
 */
export function createValueCodec() {
  const mark = '$desktopValue'
  const kindOf = (value: unknown) => Object.prototype.toString.call(value).slice(8, -1)

  function bytesToText(bytes: Uint8Array): string {
    let text = ''
    for (let at = 0; at < bytes.length; at += 0x8000) {
      text += String.fromCharCode(...bytes.subarray(at, at + 0x8000))
    }
    return btoa(text)
  }

  function pack(value: unknown): unknown {
    if (value === null || typeof value === 'string' || typeof value === 'boolean') return value
    if (value === undefined) return { [mark]: 'undefined' }
    if (typeof value === 'number') {
      return Number.isFinite(value) ? value : { [mark]: 'number', text: String(value) }
    }
    if (Array.isArray(value)) return value.map(pack)
    if (value instanceof Date) return { [mark]: 'date', text: String(value.getTime()) }
    if (value instanceof ArrayBuffer) {
      return { [mark]: 'buffer', text: bytesToText(new Uint8Array(value)) }
    }
    if (value instanceof Uint8Array) return { [mark]: 'bytes', text: bytesToText(value) }
    if (typeof value !== 'object' || kindOf(value) !== 'Object') {
      throw new Error(`An object could not be cloned: ${kindOf(value)}.`)
    }
    return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, pack(member)]))
  }

  function unpack(packed: unknown): unknown {
    if (packed === null || typeof packed !== 'object') return packed
    if (Array.isArray(packed)) return packed.map(unpack)
    const record: Record<string, unknown> = { ...packed }
    const text = String(record.text)
    switch (record[mark]) {
      case 'undefined':
        return undefined
      case 'number':
        return Number(text)
      case 'date':
        return new Date(Number(text))
      case 'bytes':
        return Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))
      case 'buffer':
        return Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0)).buffer
      default:
        for (const name of Object.keys(record)) record[name] = unpack(record[name])
        return record
    }
  }

  return {
    toText: (value: unknown): string => JSON.stringify(pack(value)),
    fromText: (text: string): unknown => unpack(JSON.parse(text)),
  }
}

export type ValueCodec = ReturnType<typeof createValueCodec>

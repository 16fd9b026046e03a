const block = 512
/** Limits the time for unpacking, as even empty files cost some. */
const maxFiles = 10_000

export interface TarEntry {
  name: string
  data: Buffer
}

interface TarRecord extends TarEntry {
  /** One character: "0" for a file, others for folders, links and notes about the next record. */
  type: string
}

function* readRecords(archive: Buffer): Generator<TarRecord> {
  let offset = 0
  while (offset + block <= archive.length) {
    const header = archive.subarray(offset, offset + block)
    if (header.every((byte) => byte === 0)) return
    const text = (start: number, length: number) => textOf(header.subarray(start, start + length))
    const size = Math.max(0, Number.parseInt(text(124, 12), 8) || 0)
    const start = offset + block
    const data = archive.subarray(start, start + size)
    if (data.length < size) throw new Error('The archive is cut off')
    const [prefix, name] = [text(345, 155), text(0, 100)]
    yield { type: text(156, 1) || '0', name: prefix ? `${prefix}/${name}` : name, data }
    offset = start + Math.ceil(size / block) * block
  }
}

/** Reads the files of an uncompressed archive. Ignores folders, links and devices. */
export function readTarEntries(archive: Buffer): TarEntry[] {
  const entries: TarEntry[] = []
  /** Name of the next record if it doesn't fit into the record's own header. */
  let longName = ''
  for (const { type, name, data } of readRecords(archive)) {
    switch (type) {
      case 'L': // Long name, as GNU tar writes it
        longName = textOf(data)
        break
      case 'x': // Attributes of the next record, in the pax format
        longName = /^\d+ path=(.*)$/m.exec(data.toString())?.[1] ?? longName
        break
      case 'K': // Long target of a link
      case 'g': // Attributes of all records
        break
      default:
        if (type === '0') entries.push({ name: longName || name, data })
        longName = ''
        if (entries.length > maxFiles) throw new Error('The archive has too many files')
    }
  }
  return entries
}

const textOf = (bytes: Buffer): string => bytes.toString('utf8').split('\0', 1)[0] ?? ''

/** Whether unpacking this name can't write outside the target folder. */
export const isSafeTarPath = (name: string): boolean =>
  name !== '' && !/^([\\/]|[a-z]:)|\0/i.test(name) && !name.split(/[\\/]/).includes('..')

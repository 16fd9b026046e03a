const block = 512
/** Limits the time for unpacking, as even empty files cost some. */
const maxFiles = 10_000

export interface TarEntry {
  name: string
  data: Buffer
}

/** Reads the files of an uncompressed archive. Ignores folders, links and devices. */
export function readTarEntries(archive: Buffer): TarEntry[] {
  const entries: TarEntry[] = []
  let longName = ''
  let offset = 0
  while (offset + block <= archive.length) {
    const header = archive.subarray(offset, offset + block)
    if (header.every((byte) => byte === 0)) break
    const text = (start: number, length: number) => textOf(header.subarray(start, start + length))
    const size = Math.max(0, Number.parseInt(text(124, 12), 8) || 0)
    const start = offset + block
    const data = archive.subarray(start, start + size)
    if (data.length < size) throw new Error('The archive is cut off')
    const [prefix, name, type] = [text(345, 155), text(0, 100), text(156, 1) || '0']
    if (type === 'L') longName = textOf(data)
    else if (type === 'x') longName = /^\d+ path=(.*)$/m.exec(data.toString())?.[1] ?? longName
    else if (type !== 'K' && type !== 'g') {
      if (type === '0')
        entries.push({ name: longName || (prefix ? `${prefix}/${name}` : name), data })
      longName = ''
      if (entries.length > maxFiles) throw new Error('The archive has too many files')
    }
    offset = start + Math.ceil(size / block) * block
  }
  return entries
}

const textOf = (bytes: Buffer): string => bytes.toString('utf8').split('\0', 1)[0] ?? ''

/** Whether unpacking this name can't write outside the target folder. */
export const isSafeTarPath = (name: string): boolean =>
  name !== '' && !/^([\\/]|[a-z]:)|\0/i.test(name) && !name.split(/[\\/]/).includes('..')

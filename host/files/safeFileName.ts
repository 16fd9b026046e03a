import { basename } from 'node:path'

/** A name from outside as one that every system takes as a file's name. */
export function safeFileName(name: unknown): string {
  const cleaned = basename(typeof name === 'string' ? name : '')
    .replace(/[\u0000-\u001f\u007f]/g, '')
    .replace(/[\\/:*?"<>|]/g, '_')
    .trim()
    .replace(/^\.+/, '')
  return shorten(cleaned || 'attachment')
}

/** File systems count bytes, of which a Chinese character takes three; " (1)" must still fit. */
function shorten(name: string): string {
  let short = ''
  for (const character of name) {
    const longer = short + character
    if (longer.length > 180 || Buffer.byteLength(longer) > 240) break
    short = longer
  }
  return short
}

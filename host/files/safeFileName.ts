import { basename, extname } from 'node:path'

/** Characters that turn the writing direction make "…\u202Etxt.exe" look like "…exe.txt". */
const invisible = /[\u0000-\u001f\u007f\u202a-\u202e\u2066-\u2069]/g
/** Longer ones are no ending, just a text with a dot in it. */
const longestEnding = 20

/** A name from outside as one that every system takes as a file's name. */
export function safeFileName(name: unknown): string {
  const cleaned = basename(typeof name === 'string' ? name : '')
    .replace(invisible, '')
    .replace(/[\\/:*?"<>|]/g, '_')
    .trim()
    .replace(/^\.+/, '')
  return shorten(cleaned || 'attachment')
}

/**
 * File systems count bytes, of which a Chinese character takes three; " (1)" must still fit. The
 * ending stays, or no program would open the file.
 */
function shorten(name: string): string {
  const found = extname(name)
  const ending = found.length <= longestEnding ? found : ''
  const fits = (text: string) => text.length <= 180 && Buffer.byteLength(text) <= 240
  if (fits(name)) return name
  let short = ''
  for (const character of name.slice(0, name.length - ending.length)) {
    if (!fits(short + character + ending)) break
    short += character
  }
  return short + ending
}

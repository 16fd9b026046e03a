import { cut } from '../../core/shorten'

/** Ending of a file name. No kind of program has one longer than 12 characters. */
const ending = /\.[^.]{1,12}$/

/** Splits a file name before its ending, which tells a program from a document. */
export function splitEnding(name: string): [stem: string, ending: string] {
  const end = name.search(ending)
  return end > 0 ? [name.slice(0, end), name.slice(end)] : [name, '']
}

/** Cuts a long name to at most `limit` characters, but never its ending. */
export function shortenFileName(name: string, limit: number): string {
  const [stem, end] = splitEnding(name)
  return name.length > limit ? `${cut(stem, limit - end.length - 1)}…${end}` : name
}

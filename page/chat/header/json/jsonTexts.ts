import { cut } from '../../../core/shorten'

const longestShown = 180
const headLength = 96
const tailLength = 56

/** Path of an entry in JavaScript notation, like `root.logs[0]["content-type"]`. */
export function jsonChildPath(parent: string, key: string, isArrayItem: boolean): string {
  if (isArrayItem) return `${parent}[${key}]`
  return /^[a-z_$][\w$]*$/i.test(key) ? `${parent}.${key}` : `${parent}[${JSON.stringify(key)}]`
}

export const isShortened = (text: string) => text.length > longestShown

export function jsonStringPreview(text: string): string {
  if (!isShortened(text)) return text
  // Without half of an emoji at its start.
  const tail = text.slice(-tailLength).replace(/^\p{Surrogate}/u, '')
  return `${cut(text, headLength)} ... ${tail}`
}

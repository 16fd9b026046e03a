export interface Mention {
  /** Index of the `@` or `/` in the text. */
  start: number
  query: string
  isSlashCommand: boolean
}

const latinOrDigit = /[\p{Script=Latin}\d]/u

/** Finds the mention before the caret: a `/` command at the start of the text, or the last `@`. */
export function findMention(text: string, caret: number): Mention | undefined {
  const isSlashCommand = text.startsWith('/')
  const start = isSlashCommand ? 0 : text.slice(0, caret).lastIndexOf('@')
  if (start < 0 || start >= caret) return undefined
  // After a letter or digit the `@` belongs to an e-mail address.
  if (latinOrDigit.test(text[start - 1] ?? '')) return undefined
  const query = text.slice(start + 1, caret)
  return /[ \n]/.test(query) ? undefined : { start, query, isSlashCommand }
}

/** Whether the text still contains the mention. After sending, for example, it doesn't. */
export const isStillWritten = ({ start, query, isSlashCommand }: Mention, text: string) =>
  text.startsWith((isSlashCommand ? '/' : '@') + query, start)

export interface Mention {
  /** Of the sign that opened the list. */
  start: number
  query: string
  isSlashCommand: boolean
}

const latinOrDigit = /[\p{Script=Latin}\d]/u

/** What the user is about to mention: a command that begins the text, or the last @ so far. */
export function findMention(text: string, caret: number): Mention | undefined {
  const isSlashCommand = text.startsWith('/')
  const start = isSlashCommand ? 0 : text.slice(0, caret).lastIndexOf('@')
  if (start < 0 || start >= caret) return undefined
  // As in an e-mail address.
  if (latinOrDigit.test(text[start - 1] ?? '')) return undefined
  const query = text.slice(start + 1, caret)
  return /[ \n]/.test(query) ? undefined : { start, query, isSlashCommand }
}

/** False once the text has gone on without the mention, such as after it was sent. */
export const isStillWritten = ({ start, query, isSlashCommand }: Mention, text: string) =>
  text.startsWith((isSlashCommand ? '/' : '@') + query, start)

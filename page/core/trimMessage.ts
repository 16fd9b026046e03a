/**
 * Removes blanks and empty lines around a message. Several lines keep the indentation of the first
 * one, since they may be pasted code.
 */
export function trimMessage(text: string): string {
  const trimmed = text.replace(/^(?:[^\S\n]*\n)+/, '').trimEnd()
  return trimmed.includes('\n') ? trimmed : trimmed.trimStart()
}

/**
 * Prefixes further lines with `>`. In a prompt, no part of a stranger's text then passes for the
 * words of the user or the application.
 */
export const quoteLines = (text: string): string =>
  text.replace(/\r\n|[\n\r\v\f\u0085\u2028\u2029]/g, '\n> ')

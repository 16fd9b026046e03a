import { lineBreaks } from '../lineBreaks'

/**
 * Prefixes further lines with `>`. In a prompt, no part of a stranger's text then passes for the
 * words of the user or the application.
 */
export const quoteLines = (text: string): string => text.replace(lineBreaks, '\n> ')

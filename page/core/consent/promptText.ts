import { lineBreaks } from '../lineBreaks'
import { shorten } from '../shorten'
import { shortenGaps } from './revealText'

declare const origin: unique symbol

/**
 * Text for the agent in which nobody else can speak for the user or the application: words from the
 * code, and other people's words only as quotes. Made by the functions below.
 */
export type PromptText = string & { readonly [origin]: 'code or quotes' }

/** Tag for words from the code. Inserted texts must be quoted: ownWords`Ask ${quoteLine(name)}`. */
export const ownWords = (words: TemplateStringsArray, ...quotes: (PromptText | number)[]) =>
  String.raw({ raw: words }, ...quotes) as PromptText

export const joinLines = (lines: readonly PromptText[]) => lines.join('\n') as PromptText

/** Quotes a name or another short text, which then can't begin a line of its own. */
export const quoteLine = (text: string, limit = Number.POSITIVE_INFINITY) =>
  shorten(shortenGaps(text).replace(lineBreaks, ' '), limit) as PromptText

/** Quotes a longer text. All its lines but the first begin with `>`. */
export const quoteLines = (text: string, limit = Number.POSITIVE_INFINITY) =>
  shorten(shortenGaps(text), limit).replace(lineBreaks, '\n> ') as PromptText

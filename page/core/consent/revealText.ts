import type { IntlShape } from 'react-intl'
import { reversing } from '../../../bridge/fileNames'
import { limitAccents } from '../limitAccents'
import { lineBreaks } from '../lineBreaks'
import { showHiddenCharacters, showHiddenInLine } from '../showHiddenCharacters'
import { consentMessages as messages } from './messages'

/** Runs of characters that show as empty space. Below 6 they are too short to hide anything. */
const gap = /([\s\u2800\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}]{6,})/u
/** Longest run of line breaks that is shown as it is; more than code has between its parts. */
const mostLineBreaks = 5
/** Longest run of blanks that is shown as it is; more than code is indented. */
const mostBlanks = 60

const countLineBreaks = (text: string) => text.match(lineBreaks)?.length ?? 0

function nameGap(text: string, { formatMessage }: IntlShape): string | undefined {
  const lineBreaks = countLineBreaks(text)
  // Counts are passed as strings: some languages format long numbers with hidden characters.
  if (lineBreaks > mostLineBreaks)
    return `\n${formatMessage(messages.lineBreaks, { count: String(lineBreaks) })}\n`
  if (text.length <= mostBlanks) return undefined
  const edge = lineBreaks > 0 ? '\n' : ' '
  return edge + formatMessage(messages.blanks, { count: String(text.length) }) + edge
}

/**
 * Prepares a text that the user has to judge: hidden characters become visible, and notes replace
 * long gaps, which could push the rest out of view.
 */
export const revealText = (text: string, intl: IntlShape, show = showHiddenCharacters): string =>
  text
    .split(gap)
    .map((part, index) => (index % 2 === 1 && nameGap(part, intl)) || show(part))
    .join('')

/** Like `revealText`, for a single line, where a line break would pass for a blank. */
export const revealLine = (text: string, intl: IntlShape): string =>
  revealText(text, intl, showHiddenInLine).replaceAll('\n', ' ')

function closeGap(text: string): string {
  const lineBreaks = countLineBreaks(text)
  if (lineBreaks <= mostLineBreaks && text.length <= mostBlanks) return text
  return lineBreaks > 0 ? '\n\n' : ' '
}

/**
 * Invisible letters that agents can read: copies of the Latin ones, of which only flags need up to
 * six after a black flag, and variation selectors, of which a character has at most one.
 */
const invisibleLetters =
  /(?<!\u{1f3f4}[\u{e0020}-\u{e007e}]{0,5})[\u{e0000}-\u{e007f}]|(?<=\p{Variation_Selector})\p{Variation_Selector}/gu

/**
 * Shortens long gaps, which could push the rest of a text out of view, and removes letters that only
 * the agent could read. Direction marks stay, as paths of files may contain them.
 */
export const shortenGaps = (text: string): string =>
  text
    .replace(invisibleLetters, '')
    .split(gap)
    .map((part, index) => (index % 2 === 1 ? closeGap(part) : part))
    .join('')

declare const closed: unique symbol

/** Text by somebody else in which the user can see all that the agent reads. */
export type VisibleText = string & { readonly [closed]: true }

/**
 * Prepares a stranger's text that the user may send as a message. Also removes the characters that
 * show words in another order than the agent reads them.
 */
export const closeGaps = (text: string) =>
  shortenGaps(limitAccents(text).replace(reversing, '')) as VisibleText

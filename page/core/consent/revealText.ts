import type { IntlShape } from 'react-intl'
import { showHiddenCharacters, showHiddenInLine } from '../showHiddenCharacters'
import { consentMessages as messages } from './messages'

/** Runs of whatever leaves a place empty. The shortest ones are no more than a few blank lines. */
const gap = /([\s\u2800\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}]{6,})/u
/** More than code has between its parts. */
const mostLineBreaks = 5
/** More than code is indented. */
const mostBlanks = 60

function nameGap(text: string, { formatMessage }: IntlShape): string | undefined {
  const lineBreaks = text.match(/\r\n|[\n\r\v\f\u0085\u2028\u2029]/g)?.length ?? 0
  // As texts: a language may put a hidden character into a long number.
  if (lineBreaks > mostLineBreaks)
    return `\n${formatMessage(messages.lineBreaks, { count: String(lineBreaks) })}\n`
  if (text.length <= mostBlanks) return undefined
  const edge = lineBreaks > 0 ? '\n' : ' '
  return edge + formatMessage(messages.blanks, { count: String(text.length) }) + edge
}

/**
 * A text for whoever is to decide about it: nothing in it is hidden, and no gap pushes the rest out
 * of sight.
 */
export const revealText = (text: string, intl: IntlShape, show = showHiddenCharacters): string =>
  text
    .split(gap)
    .map((part, index) => (index % 2 === 1 && nameGap(part, intl)) || show(part))
    .join('')

/** The same for a name or a command, where a line break would pass for a blank. */
export const revealLine = (text: string, intl: IntlShape): string =>
  revealText(text, intl, showHiddenInLine).replaceAll('\n', ' ')

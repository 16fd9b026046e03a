/**
 * What the agent leaves for the continuation engine, and for no reader's eyes or ears. A comment
 * that still streams in runs to the end of the text.
 */
const comment = /<!--\s*qem:decision([\s\S]*?)(-->|$)/g

const letters = ['!', '-', '-\\s*', ...'qem:decision']
/** The end of a text that may turn out to begin such a comment. */
const beginning = new RegExp(
  `<${letters.reduceRight((rest, letter) => `(?:${letter}${rest})?`, '')}$`,
)

export const readDecisionComments = (text: string): string[] =>
  Array.from(text.matchAll(comment), ([, content = '', end]) => (end ? content : ''))

export const removeDecisionComments = (text: string): string => text.replace(comment, '')

/** Puts something of the same length in the place of all that is or may become a comment. */
export function maskDecisionComments(text: string): string {
  const mask = (part: string) => '-'.repeat(part.length)
  return text.replace(comment, mask).replace(beginning, mask)
}

/** What a growing text says for certain: without an end that may begin a comment. */
export const withoutBegunComment = (text: string): string => text.replace(beginning, '')

import { joinTranscript } from '../../voice/dictation/joinTranscript'

const segmenter = new Intl.Segmenter(undefined, { granularity: 'word' })

/** Adds dictated words to a text: on the line that the user has begun, or else after a blank. */
export const appendDictated = (text: string, words: string): string =>
  /\n\s*$/.test(text) ? text + words : joinTranscript(text, words, '')

/** Finds the words of a text in any script, without blanks and punctuation. */
const findWords = (text: string) =>
  [...segmenter.segment(text)].filter(({ segment }) => /[^\s\p{P}]/u.test(segment))

/** Returns the end of a transcript, from the first word that differs from the previous one. */
function findNewWords(before: string, now: string): string {
  const known = findWords(before.toLowerCase())
  const isNew = (word: string, index: number) => word.toLowerCase() !== known[index]?.segment
  const first = findWords(now).find(({ segment }, index) => isNew(segment, index))
  return first ? now.slice(first.index) : ''
}

/**
 * Replaces the dictated part of the text with a newer transcript and keeps the text around it. If
 * the user has edited the dictated part, only new words are appended.
 */
export function replaceDictated(text: string, before: string, now: string): string {
  if (!before) return appendDictated(text, now)
  const at = text.lastIndexOf(before)
  if (at >= 0) return text.slice(0, at) + now + text.slice(at + before.length)
  const added = findNewWords(before, now)
  return added ? appendDictated(text, added) : text
}

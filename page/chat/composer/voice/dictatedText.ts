import { joinTranscript } from '../../voice/dictation/joinTranscript'

/** Recognisers describe noises like this. */
const noises = /\([^)]*\)/g
const submitCommand = /\bsubmit[\s.,!?;"'“”‘’]*$/i

/** What a transcript adds to the text, and whether it ends with the command to send. */
export function readTranscript(transcript: string) {
  const words = transcript.replace(noises, '').trim()
  const text = words.replace(submitCommand, '').trim()
  return { text, isSubmitted: text !== words }
}

/**
 * Replaces what was dictated so far. What the user has written around it stays, and so does what the
 * user has corrected in it: then only new words are added.
 */
export function replaceDictated(text: string, before: string, now: string): string {
  const at = before ? text.lastIndexOf(before) : -1
  if (at < 0 && before && now.startsWith(before)) return text + now.slice(before.length)
  if (at < 0) return joinTranscript(text, now, '')
  return text.slice(0, at) + now + text.slice(at + before.length)
}

import { joinTranscript } from '../../voice/dictation/joinTranscript'

/**
 * Replaces the dictated part of the text with a newer transcript and keeps the text around it. If
 * the user has edited the dictated part, only new words are appended.
 */
export function replaceDictated(text: string, before: string, now: string): string {
  const at = before ? text.lastIndexOf(before) : -1
  if (at < 0 && before && now.startsWith(before)) return text + now.slice(before.length)
  if (at < 0) return joinTranscript(text, now, '')
  return text.slice(0, at) + now + text.slice(at + before.length)
}

import { expect, test } from 'vitest'
import { readTranscript, replaceDictated } from './dictatedText'

test.each([
  ['hello submit', 'hello', true],
  ['Send it. Submit!”', 'Send it.', true],
  ['submit', '', true],
  ['I will submit it', 'I will submit it', false],
  ['Do not resubmit', 'Do not resubmit', false],
  ['(coughs) (door closes)', '', false],
])('"%s" adds "%s"', (transcript, text, isSubmitted) => {
  expect(readTranscript(transcript)).toEqual({ text, isSubmitted })
})

test.each([
  ['the first words follow what is written', 'Well,', '', 'good', 'Well, good'],
  ['better words replace those before', 'Well, good', 'good', 'good day', 'Well, good day'],
  ['what was written behind them stays', 'good day (x)', 'good day', 'good days', 'good days (x)'],
  ['what was changed in them stays too', 'god day', 'good day', 'good days', 'god days'],
  ['a deleted dictation stays deleted', '', 'good day', 'good day', ''],
])('%s', (_case, text, before, now, expected) => {
  expect(replaceDictated(text, before, now)).toBe(expected)
})

import { expect, test } from 'vitest'
import { replaceDictated } from './replaceDictated'

test.each([
  ['the first words are appended to the text', 'Well,', '', 'good', 'Well, good'],
  [
    'a better transcript replaces the previous one',
    'Well, good',
    'good',
    'good day',
    'Well, good day',
  ],
  ['text after the dictation stays', 'good day (x)', 'good day', 'good days', 'good days (x)'],
  ['corrections to the dictation stay', 'god day', 'good day', 'good days', 'god days'],
  ['a deleted dictation stays deleted', '', 'good day', 'good day', ''],
])('%s', (_case, text, before, now, expected) => {
  expect(replaceDictated(text, before, now)).toBe(expected)
})

import { expect, test } from 'vitest'
import { replaceDictated } from './replaceDictated'

test.each([
  ['the first words are appended to the text', 'Well,', '', 'good', 'Well, good'],
  ['a new line begins with them', 'Dear Anna,\n\n', '', 'thank you', 'Dear Anna,\n\nthank you'],
  [
    'a better transcript replaces the previous one',
    'Well, good',
    'good',
    'good day',
    'Well, good day',
  ],
  ['text after the dictation stays', 'good day (x)', 'good day', 'good days', 'good days (x)'],
  ['corrections to the dictation stay', 'bad day', 'good day', 'good day to you', 'bad day to you'],
  ['a deleted dictation stays deleted', '', 'good day', 'good day', ''],
  [
    'new punctuation makes no new words',
    'Bad day.',
    'good day.',
    'Good day, Ann.',
    'Bad day. Ann.',
  ],
  ['revised words are kept', 'Bad day', 'Good day', 'Good night, Ann', 'Bad day night, Ann'],
  [
    'words need no blanks between them',
    '买红梨。',
    '买红苹果。',
    '买红苹果和李子。',
    '买红梨。 和李子。',
  ],
])('%s', (_case, text, before, now, expected) => {
  expect(replaceDictated(text, before, now)).toBe(expected)
})

import { expect, test } from 'vitest'
import { readTranscript } from './spokenSubmit'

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

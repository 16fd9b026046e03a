import { expect, test } from 'vitest'
import { detectInterruption } from './detectInterruption'

test.each([
  [' STOP ', 'stop', true],
  ['hold on to what you have, whatever happens', 'hold', true],
  ['never mind, I found it in the end', 'never mind', true],
  ['I see no reason', 'no', false],
  ['Send it now', undefined, undefined],
  ['please wait here', 'wait', true],
  ['tell the waiter to bring the bill', undefined, undefined],
  [' ', undefined, undefined],
])('%s', (text, matchedText, shouldInterrupt) => {
  const found = detectInterruption(text)
  expect([found?.matchedText, found?.shouldInterrupt]).toEqual([matchedText, shouldInterrupt])
})

import { expect, test } from 'vitest'
import { toPlainOutput } from './plainOutput'

test.each([
  ['\u001b[1;31merror\u001b[0m: no', 'error: no'],
  ['10%\r20%\r100%\ndone', '100%\ndone'],
  ['one\r\ntwo\r\n', 'one\ntwo\n'],
  ['\u001b]0;title\u0007text\u001b(B', 'text'],
  ['50%\r', '50%'],
])('%j reads "%s"', (printed, text) => {
  expect(toPlainOutput(printed)).toBe(text)
})

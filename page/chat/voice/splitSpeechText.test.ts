import { expect, test } from 'vitest'
import { computeTtsChunkSize, extractSpeakableSentences, splitSpeechText } from './splitSpeechText'

test.each([
  [0.82, 220],
  [2, 220],
  [0.5, 134],
  [0.1, 60],
  [0, 220],
  [undefined, 220],
])('at speed %s a request holds %i characters', (speed, size) => {
  expect(computeTtsChunkSize(speed)).toBe(size)
})

test.each([
  ['short sentences share a request', '你好！ 再见。', ['你好！ 再见。']],
  ['a sentence that no longer fits opens the next one', '123456! 123456!', ['123456!', '123456!']],
  ['a long sentence is cut after a break', '123456, 89012345', ['123456,', '89012345']],
  ['a break in the first half is ignored', '1, 456789012345', ['1, 4567890', '12345']],
  ['an emoji stays whole', '123456789😀12', ['123456789', '😀12']],
  ['a text without words stays one piece', '?!', ['?!']],
  ['nothing', ' \n ', []],
])('%s', (_case, text, chunks) => {
  expect(splitSpeechText(text, 10)).toEqual(chunks)
})

test.each([
  ['complete sentences are spoken, the rest waits', 'Well done! And n', ['Well done!'], 10],
  ['a short line joins the next sentence', '好的\n我们现在开始吧。', ['好的 我们现在开始吧。'], 11],
  ['a full stop may belong to a number', 'It is 3.5 km. Then', [], 0],
  [
    'a long unfinished sentence is spoken up to its last word',
    `${'word '.repeat(40)}wor`,
    ['word '.repeat(40).trim()],
    200,
  ],
  ['a long text without breaks is spoken whole', '字'.repeat(181), ['字'.repeat(181)], 181],
])('%s', (_case, text, sentences, consumed) => {
  expect(extractSpeakableSentences(text)).toEqual({ sentences, consumed })
})

import { expect, test } from 'vitest'
import { isOffer } from './isOffer'

test.each([
  ['Done.\nShall I run the tests?', true],
  ['Done.\nShall I run the tests.', false],
  ['Shall I run the tests. Or is it too late?', true],
  ['要我继续：', true],
  ['我们是否现在就部署？', true],
  ['你要我做什么？', false],
  [`Shall I run the tests?${' Word.'.repeat(60)}`, false],
  ['What do you think?', false],
])('%s', (reply, offers) => {
  expect(isOffer(reply)).toBe(offers)
})

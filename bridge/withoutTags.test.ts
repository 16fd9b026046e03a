import { expect, test } from 'vitest'
import { withoutTags } from './withoutTags'

test.each([
  ['a <b>bold</b> word', 'a bold word'],
  ['3 < 4', '3 < 4'],
])('%s', (text, expected) => {
  expect(withoutTags(text)).toBe(expected)
})

test('a text full of opened tags takes no time', () => {
  const text = '<'.repeat(300_000)

  expect(withoutTags(text) === text).toBe(true)
})

import { expect, test } from 'vitest'
import { withoutTags } from './withoutTags'

test.each([
  ['a <b>bold</b> word<br/>', 'a bold word'],
  ['<h2 class="x">Mei <mei@site.test></h2>', 'Mei <mei@site.test>'],
  ['3 < 4', '3 < 4'],
  ['温度 <2℃ 或 >8℃ 时报警', '温度 <2℃ 或 >8℃ 时报警'],
])('%s', (text, expected) => {
  expect(withoutTags(text)).toBe(expected)
})

test('a text full of opened tags takes no time', () => {
  for (const text of ['<a'.repeat(300_000), '<a '.repeat(300_000)])
    expect(withoutTags(text) === text).toBe(true)
})

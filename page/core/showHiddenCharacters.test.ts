import { expect, test } from 'vitest'
import { showHiddenCharacters, showHiddenInLine } from './showHiddenCharacters'

test.each([
  ['ls\r\n\tcat é 文 ❤️', 'ls\r\n\tcat é 文 ❤️'],
  ['echo hi\rrm -rf ~', 'echo hi[U+000D]rm -rf ~'],
  ['a\u202Etxt.exe\u001B[8m', 'a[U+202E]txt.exe[U+001B][8m'],
  ['a\u200Bb\u2028c\u3164\u{E0041}', 'a[U+200B]b[U+2028]c[U+3164][U+E0041]'],
])('%j shows as %j', (text, shown) => {
  expect(showHiddenCharacters(text)).toBe(shown)
})

test('a line break or a special blank within a line is shown by its name', () => {
  expect(showHiddenInLine('npx\r\n\tsafe ❤️')).toBe('npx[U+000D][U+000A][U+0009]safe ❤️')
  expect(showHiddenInLine('a\u00a0b\u2003c\u2800 d')).toBe('a[U+00A0]b[U+2003]c[U+2800] d')
})

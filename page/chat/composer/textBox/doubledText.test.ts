import { expect, test } from 'vitest'
import { collapseDoubledText } from './doubledText'

test.each([
  ['Ping Ping Ping ', 'Ping Ping Ping '],
  ['blobblob', 'blob'],
  ['blo.blo.', 'blo.blo.'],
  ['blabla', 'blabla'],
  ['one two one two ', 'one two one two '],
])('%s becomes %s', (text, kept) => {
  expect(collapseDoubledText(text)).toBe(kept)
})

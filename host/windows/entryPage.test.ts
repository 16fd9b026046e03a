import { expect, test } from 'vitest'
import { isApplicationPage } from './entryPage'

test.each([
  ['file:///C:/qem/page/index.html#/pair?', 'file:///c:/qem/page/index.html', true],
  ['file:///C:/qem/page/index.html', 'file:///d:/qem/page/index.html', false],
  ['file:///c/qem/page/index.html', 'file:///C/qem/page/index.html', false],
])('the address %s is the page at %s: %s', (address, entry, expected) => {
  expect(isApplicationPage(address, entry)).toBe(expected)
})

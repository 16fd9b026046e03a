import { expect, test } from 'vitest'
import { addText, type TextPages, toTextPages } from './textPages'

test('appending keeps the whole text and changes no page but the last', () => {
  const line = `${'a word and another '.repeat(20)}\n`
  let before: TextPages = []
  let whole = ''
  for (let count = 1; count <= 500; count += 1) {
    const pages = addText(before, `${line}${count}`)
    whole += `${line}${count}`
    expect(pages.slice(0, before.length - 1)).toEqual(before.slice(0, -1))
    before = pages
  }
  expect(before.join('')).toBe(whole)
  expect(Math.max(...before.map((page) => page.length))).toBeLessThan(10_000)
})

test('a very long line is split into pages too', () => {
  const pages = addText(toTextPages('x'.repeat(500_000)), 'y')
  expect(pages.join('')).toBe(`${'x'.repeat(500_000)}y`)
  expect(pages.length).toBeGreaterThan(10)
})

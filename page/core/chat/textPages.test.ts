/*
 * Checks that paged text stays complete, keeps its finished pages while text is appended, and
 * limits the page length.
 */
import { expect, test } from 'vitest'
import { addText, type TextPages, toTextPages } from './textPages'

test('appending keeps the whole text and changes no page but the last and its group', () => {
  const line = `${'a word and another '.repeat(20)}\n`
  let before: TextPages = []
  let whole = ''
  for (let count = 1; count <= 1500; count += 1) {
    const pages = addText(before, `${line}${count}`)
    whole += `${line}${count}`
    // The last page is left out because `addText` takes it off and splits it again together with
    // the new text.
    expect(pages.flat().slice(0, before.flat().length - 1)).toEqual(before.flat().slice(0, -1))
    // Unchanged groups are the same objects, so that views needn't draw them again.
    expect(before.slice(0, -1).every((group, index) => group === pages[index])).toBe(true)
    before = pages
  }
  expect(before.length).toBeGreaterThan(2)
  expect(before.flat().join('')).toBe(whole)
  // A page ends at the first line break from index 8,000 on, and lines here have fewer than 400
  // characters.
  expect(Math.max(...before.flat().map((page) => page.length))).toBeLessThan(10_000)
})

test('a very long line is split into pages too', () => {
  const pages = addText(toTextPages('x'.repeat(500_000)), 'y')
  // 500,000 characters make 15 pages of 32,000 and one of 20,000, which the `y` extends.
  expect(pages.flat().join('')).toBe(`${'x'.repeat(500_000)}y`)
  expect(pages.flat().length).toBeGreaterThan(10)
})

import { type Pages, withMore, withoutLast } from '../pagedList'

/**
 * A long text, split mostly at line ends, so that appending changes only the last page. The pages
 * joined give the whole text. They come in groups, which let a view skip many pages at once.
 */
export type TextPages = Pages<string>

const pageLength = 8_000
/** Maximum page length in characters: longer lines are split. */
const longestPage = 32_000

export function addText(pages: TextPages, added: string): TextPages {
  const result: string[] = []
  let text = (pages.at(-1)?.at(-1) ?? '') + added
  while (text) {
    const page = text.slice(0, longestPage)
    const end = page.indexOf('\n', pageLength) + 1 || page.length
    result.push(text.slice(0, end))
    text = text.slice(end)
  }
  return withMore(withoutLast(pages), result)
}

export const toTextPages = (text: string): TextPages => addText([], text)

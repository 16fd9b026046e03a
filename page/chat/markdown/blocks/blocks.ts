import { type Pages, withMore } from '../../../core/pagedList'
import type { Token } from './parser'

/** What is drawn in one go: the tokens of an element with all that it holds. */
export type Stretch = readonly Token[]

/** Long blocks consist of parts, so that what is drawn stays as it is while more follows. */
export type Block =
  | { kind: 'stretch'; tokens: Stretch }
  | { kind: 'list'; open: Token; isTight: boolean; items: Pages<Stretch> }
  | { kind: 'table'; head: Stretch; rows: Pages<Stretch> }
  | { kind: 'code'; info: string; text: string }

/** Splits tokens into those of each element at the first token's level. */
export function stretchesOf(tokens: Stretch): Stretch[] {
  const level = tokens[0]?.level
  const stretches: Stretch[] = []
  let start = 0
  tokens.forEach((token, index) => {
    if (token.level !== level || token.nesting > 0) return
    stretches.push(tokens.slice(start, index + 1))
    start = index + 1
  })
  return stretches
}

export const inside = (tokens: Stretch = []) => stretchesOf(tokens.slice(1, -1))

/** The items of a list or the rows below the head of a table. */
export function partsOf(tokens: Stretch): Stretch[] {
  switch (tokens[0]?.type) {
    case 'bullet_list_open':
    case 'ordered_list_open':
      return inside(tokens)
    case 'table_open':
      return inside(inside(tokens)[1])
    default:
      return []
  }
}

/** Whether a list has no blank lines, as its paragraphs tell, if it has any. */
export const tightnessOf = (items: readonly Stretch[]) =>
  items
    .flatMap(inside)
    .map(([first]) => first)
    .find((first) => first?.type === 'paragraph_open')?.hidden

/** The block that tokens make, or the end of the one that has `begun` before them. */
export function blockOf(tokens: Stretch, begun?: Block): Block {
  const [first] = tokens
  switch (first?.type) {
    case 'bullet_list_open':
    case 'ordered_list_open': {
      const items = partsOf(tokens)
      if (begun?.kind !== 'list') {
        const isTight = tightnessOf(items) !== false
        return { kind: 'list', open: first, isTight, items: withMore([], items) }
      }
      const isTight = begun.isTight && tightnessOf(items) !== false
      // The first item only opens the list once more.
      return { ...begun, isTight, items: withMore(begun.items, items.slice(1)) }
    }
    case 'table_open': {
      const table = begun?.kind === 'table' ? begun : { head: inside(tokens)[0] ?? [], rows: [] }
      return { kind: 'table', head: table.head, rows: withMore(table.rows, partsOf(tokens)) }
    }
    case 'fence': {
      const code = begun?.kind === 'code' ? begun : { info: first.info, text: '' }
      return { kind: 'code', info: code.info, text: code.text + first.content }
    }
    case 'note_open':
      return { kind: 'stretch', tokens: [] }
    default:
      return { kind: 'stretch', tokens }
  }
}

import { type Pages, withMore } from '../../../core/pagedList'
import type { Token } from './parser'

/** The tokens of one element, with everything inside it. */
export type TokenGroup = readonly Token[]

/**
 * A block of the text. Lists, tables and code are split into parts, so that adding to a long block
 * renders only the new parts.
 */
export type Block =
  | { kind: 'tokens'; tokens: TokenGroup }
  | { kind: 'list'; open: Token; isTight: boolean; items: Pages<TokenGroup> }
  | { kind: 'table'; head: TokenGroup; rows: Pages<TokenGroup> }
  | { kind: 'code'; info: string; text: string }

/** Splits tokens into one group for each element at the first token's level. */
export function groupTokens(tokens: TokenGroup): TokenGroup[] {
  const level = tokens[0]?.level
  const groups: TokenGroup[] = []
  let start = 0
  tokens.forEach((token, index) => {
    if (token.level !== level || token.nesting > 0) return
    groups.push(tokens.slice(start, index + 1))
    start = index + 1
  })
  return groups
}

export const inside = (tokens: TokenGroup = []) => groupTokens(tokens.slice(1, -1))

/** Returns the items of a list or the body rows of a table. */
export function partsOf(tokens: TokenGroup): TokenGroup[] {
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

/**
 * Whether the items of a list have no blank lines between them. Undefined if the items have no
 * paragraphs that would show it.
 */
export const tightnessOf = (items: readonly TokenGroup[]) =>
  items
    .flatMap(inside)
    .map(([first]) => first)
    .find((first) => first?.type === 'paragraph_open')?.hidden

/** Creates a block from tokens, or continues the block `begun`. */
export function blockOf(tokens: TokenGroup, begun?: Block): Block {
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
      // The first item is the placeholder from `beginningOfList`.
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
      return { kind: 'tokens', tokens: [] }
    default:
      return { kind: 'tokens', tokens }
  }
}

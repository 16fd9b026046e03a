import { withoutLast } from '../../../core/pagedList'
import { type Block, blockOf, partsOf, type Stretch, tightnessOf } from './blocks'
import { lineOf } from './certainty'
import type { Lines } from './Lines'

/** The finished beginning of a long block that may still grow. */
interface Beginning {
  block: Block
  /** The items or rows that are new in it. */
  parts: readonly Stretch[]
  /** The rest of the text, after what the parser must see to know the rest for what it is. */
  tail: string
}

function beginningOfCode(code: Stretch, lines: Lines, begun?: Block): Beginning | undefined {
  const [fence] = code
  const block = blockOf(code, begun)
  // White space that ends the text is no code, so the beginning must not end with any.
  const finished = /^[\s\S]*\S\n/.exec(fence?.content ?? '')?.[0]
  if (!fence || !finished || block.kind !== 'code') return undefined
  const length = block.text.length - fence.content.length + finished.length
  const line = lineOf(code)
  const [marks] = /^ *[`~]+/.exec(lines.slice(line, line + 1)) ?? []
  const rest = lines.slice(line + finished.split('\n').length)
  return {
    block: { ...block, text: block.text.slice(0, length) },
    parts: [],
    tail: `${marks}\n${rest}`,
  }
}

function beginningOfTable(table: Stretch, lines: Lines, begun?: Block): Beginning | undefined {
  const line = lineOf(table)
  const head = lines.slice(line, line + 2)
  // It may still turn out to be a formula.
  if (head.trimStart().startsWith('$$')) return undefined
  return { block: blockOf(table, begun), parts: partsOf(table), tail: head }
}

function beginningOfList(list: Stretch, lines: Lines, begun?: Block): Beginning | undefined {
  const items = partsOf(list)
  const block = blockOf(list, begun)
  // Blank lines show in the paragraphs of all items. The opening has one for those to come.
  const isKnown = tightnessOf(items) !== undefined
  if (items.length < 2 || !isKnown || block.kind !== 'list') return undefined
  const { type, markup } = list[0] ?? {}
  // An item that `blockOf` leaves out again: without one before them the lines would be no list.
  const opening = `${type === 'ordered_list_open' ? 1 : ''}${markup}    x\n`
  return {
    block: { ...block, items: withoutLast(block.items) },
    parts: items.slice(0, -1),
    tail: opening + lines.slice(lineOf(items.at(-1))),
  }
}

/** What is finished of the last block of some lines, going on with what had `begun` before them. */
export function beginningOf(block: Stretch, lines: Lines, begun?: Block): Beginning | undefined {
  switch (block[0]?.type) {
    case 'fence':
      return beginningOfCode(block, lines, begun)
    case 'table_open':
      return beginningOfTable(block, lines, begun)
    case 'bullet_list_open':
    case 'ordered_list_open':
      return beginningOfList(block, lines, begun)
  }
}

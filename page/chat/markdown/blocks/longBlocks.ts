import { withoutLast } from '../../../core/pagedList'
import { type Block, blockOf, partsOf, type TokenGroup, tightnessOf } from './blocks'
import { lineOf } from './finishedBlocks'
import type { Lines } from './lines'
import { formulaStart } from './mathRules'

/** The finished part of a long block that is still growing. */
interface Beginning {
  block: Block
  /** Items or rows added since the last call. */
  parts: readonly TokenGroup[]
  /**
   * Unfinished rest of the block, after an opening that lets the parser recognise the block's type.
   */
  tail: string
}

function beginningOfCode(code: TokenGroup, lines: Lines, begun?: Block): Beginning | undefined {
  const [fence] = code
  const block = blockOf(code, begun)
  // Trailing white space doesn't count as code, so the finished part must not end with it.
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

function beginningOfTable(table: TokenGroup, lines: Lines, begun?: Block): Beginning | undefined {
  const line = lineOf(table)
  const head = lines.slice(line, line + 2)
  // The table may still turn out to be a formula.
  if (formulaStart.test(head)) return undefined
  return { block: blockOf(table, begun), parts: partsOf(table), tail: head }
}

function beginningOfList(list: TokenGroup, lines: Lines, begun?: Block): Beginning | undefined {
  const items = partsOf(list)
  const block = blockOf(list, begun)
  // Paragraphs show whether the list has blank lines between its items. The placeholder below has a
  // paragraph for the items to come.
  const isKnown = tightnessOf(items) !== undefined
  if (items.length < 2 || !isKnown || block.kind !== 'list') return undefined
  const { type, markup } = list[0] ?? {}
  // Placeholder item, which `blockOf` removes again. Without it the parser wouldn't recognise the
  // remaining lines as a list.
  const opening = `${type === 'ordered_list_open' ? 1 : ''}${markup}    x\n`
  return {
    block: { ...block, items: withoutLast(block.items) },
    parts: items.slice(0, -1),
    tail: opening + lines.slice(lineOf(items.at(-1))),
  }
}

/** Returns the finished part of the last block, including the part in `begun`. */
export function beginningOf(block: TokenGroup, lines: Lines, begun?: Block): Beginning | undefined {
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

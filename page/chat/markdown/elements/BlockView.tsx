import { createElement, memo } from 'react'
import type { Block } from '../blocks/blocks'
import { codeElement } from './buildTree'
import { drawNodes } from './drawNodes'
import { StretchPage, StretchView } from './StretchView'
import { TableView } from './TableView'

const BlockView = memo(function BlockView({ block }: { block: Block }) {
  switch (block.kind) {
    case 'stretch':
      return <StretchView tokens={block.tokens} />
    case 'code':
      return drawNodes([codeElement(block.text, block.info)])
    case 'list':
      return createElement(
        block.open.tag,
        { start: block.open.attrGet('start') ?? undefined },
        block.items.map((items, page) => (
          <StretchPage key={page} stretches={items} isTight={block.isTight} />
        )),
      )
    case 'table':
      return <TableView {...block} />
  }
})

/** Blocks that the browser lays out and paints on their own, as long as they stay the same. */
export const BlockPage = memo(function BlockPage({ blocks }: { blocks: readonly Block[] }) {
  return (
    <div className="markdown-page">
      {blocks.map((block, index) => (
        <BlockView key={index} block={block} />
      ))}
    </div>
  )
})

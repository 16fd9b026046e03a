import { createElement, memo } from 'react'
import type { Block } from '../blocks/blocks'
import { codeElement } from './buildTree'
import { drawNodes } from './drawNodes'
import { TableView } from './TableView'
import { TokenGroupPage, TokenGroupView } from './TokenGroupView'

const BlockView = memo(function BlockView({ block }: { block: Block }) {
  switch (block.kind) {
    case 'tokens':
      return <TokenGroupView tokens={block.tokens} />
    case 'code':
      return drawNodes([codeElement(block.text, block.info)])
    case 'list':
      return createElement(
        block.open.tag,
        { start: block.open.attrGet('start') ?? undefined },
        block.items.map((items, page) => (
          <TokenGroupPage key={page} groups={items} isTight={block.isTight} />
        )),
      )
    case 'table':
      return <TableView {...block} />
  }
})

/** A page of blocks with its own layout, which stays valid while later pages change. */
export const BlockPage = memo(function BlockPage({ blocks }: { blocks: readonly Block[] }) {
  return (
    <div className="markdown-page">
      {blocks.map((block, index) => (
        <BlockView key={index} block={block} />
      ))}
    </div>
  )
})

import { createElement, memo } from 'react'
import type { Block } from '../blocks/blocks'
import { codeElement } from './buildTree'
import { drawNodes } from './drawNodes'
import { ScrollingTable } from './ScrollingTable'
import { StretchPage, StretchView } from './StretchView'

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
      return (
        <ScrollingTable>
          <StretchView tokens={block.head} />
          {block.rows.length > 0 && (
            <tbody>
              {block.rows.map((rows, page) => (
                <StretchPage key={page} stretches={rows} />
              ))}
            </tbody>
          )}
        </ScrollingTable>
      )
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

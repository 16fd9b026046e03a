import { createElement, type ElementType, type ReactNode } from 'react'
import { MarkdownCode } from '../code/MarkdownCode'
import { MarkdownLink } from '../links/MarkdownLink'
import { NoteLink } from '../links/NoteLink'
import { MathView } from '../math/MathView'
import { ScrollingTable } from './ScrollingTable'
import type { Node } from './tree'

const views: Record<string, ElementType> = {
  a: MarkdownLink,
  code: MarkdownCode,
  math: MathView,
  sup: NoteLink,
  table: ScrollingTable,
}

const drawNode = (node: Node, key: number): ReactNode =>
  typeof node === 'string'
    ? node
    : createElement(
        views[node.tag] ?? node.tag,
        { ...node.properties, key },
        drawNodes(node.children),
      )

/** A single node isn't wrapped in an array: the code views expect a plain string. */
export const drawNodes = (nodes: readonly Node[]): ReactNode =>
  nodes.length > 1 ? nodes.map(drawNode) : nodes[0] && drawNode(nodes[0], 0)

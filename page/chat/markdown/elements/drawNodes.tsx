import { createElement, type ElementType, Fragment, type ReactNode } from 'react'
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

const drawNode = (node: Node): ReactNode =>
  typeof node === 'string'
    ? node
    : createElement(views[node.tag] ?? node.tag, node.properties, ...node.children.map(drawNode))

export const drawNodes = (nodes: readonly Node[]) =>
  createElement(Fragment, null, ...nodes.map(drawNode))

import { detectTextDirection } from '../detectTextDirection'
import type { Node } from './tree'

const directionTags = new Set(
  'p h1 h2 h3 h4 h5 h6 li blockquote dd dt td th figcaption caption summary'.split(' '),
)

/** Text that determines an element's direction: excludes code, formulas and nested items. */
function ownText(node: Node): string {
  if (typeof node === 'string') return node
  if (node.tag === 'code' || node.tag === 'pre' || node.properties.className === 'katex') return ''
  return node.children
    .filter(
      (child) => typeof child === 'string' || child.tag === 'p' || !directionTags.has(child.tag),
    )
    .map(ownText)
    .join('')
}

/** Sets the direction of each paragraph, heading, item and cell by its own text. */
export function directionPlugin(nodes: readonly Node[]) {
  for (const node of nodes) {
    if (typeof node === 'string') continue
    if (directionTags.has(node.tag)) node.properties.dir = detectTextDirection(ownText(node))
    directionPlugin(node.children)
  }
}

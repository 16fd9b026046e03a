/** Tree of HTML elements, from which the React elements are created. */
export type Node = string | Element

export interface Element {
  tag: string
  properties: Record<string, unknown>
  children: Node[]
}

export const element = (
  tag: string,
  properties: Element['properties'] = {},
  children: Node[] = [],
): Element => ({ tag, properties, children })

export const formulaElement = (
  tex: string,
  { isBlock = false, isOpen = false }: { isBlock?: boolean; isOpen?: boolean } = {},
): Element => element('math', { className: 'katex', tex, isBlock, isOpen })

export const textOf = (node: Node): string =>
  typeof node === 'string' ? node : node.children.map(textOf).join('')

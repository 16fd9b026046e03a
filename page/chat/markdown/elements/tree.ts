/** The HTML elements of a text, before they are drawn. */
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

export const textOf = (node: Node): string =>
  typeof node === 'string' ? node : node.children.map(textOf).join('')

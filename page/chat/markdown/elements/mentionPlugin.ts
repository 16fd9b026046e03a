import { element, type Node } from './tree'

export type MarkMentions = (nodes: readonly Node[]) => Node[]

const escapePattern = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')

/** Marks each "@" followed by one of the names, except in code. */
export function mentionPlugin(names: readonly string[]): MarkMentions {
  const longestFirst = names.filter(Boolean).sort((a, b) => b.length - a.length)
  if (longestFirst.length === 0) return (nodes) => [...nodes]
  // Because of the capturing group, `split` returns the mentions at odd indices.
  const mention = new RegExp(`(@(?:${longestFirst.map(escapePattern).join('|')}))`)

  const mark: MarkMentions = (nodes) =>
    nodes.flatMap((node): Node[] => {
      if (typeof node === 'string') {
        return node
          .split(mention)
          .map((piece, index) =>
            index % 2 ? element('span', { className: 'im-mention' }, [piece]) : piece,
          )
          .filter((piece) => piece !== '')
      }
      if (node.tag === 'code' || node.tag === 'pre') return [node]
      return [{ ...node, children: mark(node.children) }]
    })
  return mark
}

import { Component, type PropsWithChildren } from 'react'

function readEnds() {
  const selection = document.getSelection()
  if (!selection?.anchorNode || !selection.focusNode) return null
  const { anchorNode, anchorOffset, focusNode, focusOffset } = selection
  // Not `isCollapsed`, which computes the layout: this runs for each piece of text that streams in.
  if (anchorNode === focusNode && anchorOffset === focusOffset) return null
  return [anchorNode, anchorOffset, focusNode, focusOffset] as const
}

function within(node: Node, offset: number) {
  const length = node instanceof Text ? node.length : node.childNodes.length
  return [node, Math.min(offset, length)] as const
}

/**
 * Keeps text selected while it grows. React replaces the whole text of an element with the longer
 * one, and browsers then move the selection to its beginning.
 */
export class KeepSelection extends Component<PropsWithChildren> {
  override getSnapshotBeforeUpdate = readEnds

  override componentDidUpdate(_: unknown, __: unknown, before: ReturnType<typeof readEnds>) {
    const now = readEnds()
    if (!before || before.every((part, index) => part === now?.[index])) return
    const [anchor, anchorOffset, focus, focusOffset] = before
    if (!anchor.isConnected || !focus.isConnected) return
    const ends = [...within(anchor, anchorOffset), ...within(focus, focusOffset)] as const
    document.getSelection()?.setBaseAndExtent(...ends)
  }

  override render() {
    return this.props.children
  }
}

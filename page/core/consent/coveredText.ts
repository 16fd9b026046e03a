const ruler = document.createRange()

function* linesOf(element: Element) {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    ruler.selectNodeContents(texts.currentNode)
    yield* ruler.getClientRects()
  }
}

/** An app isn't always the topmost element at its place: a shield may keep clicks from it. */
const isInApp = (x: number, y: number) =>
  document.elementFromPoint(x, y)?.closest('[data-mcp-app]') != null

/**
 * Whether an embedded app covers part of the question's text, where it could show other words.
 * Nothing else from outside can draw over the window.
 */
export function isTextCovered(question: Element): boolean {
  for (const { left, right, top, bottom } of linesOf(question)) {
    const middle = (top + bottom) / 2
    if (isInApp(left + 1, middle) || isInApp((left + right) / 2, middle)) return true
    if (isInApp(right - 1, middle)) return true
  }
  return false
}

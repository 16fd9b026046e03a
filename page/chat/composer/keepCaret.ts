import { flushSync } from 'react-dom'

/**
 * Restores the caret of the focused text box, which moves when its text is changed by code. From the
 * position `changed` on, the caret moves along with the text behind it.
 */
export function keepCaret(change: () => void, changed = Number.POSITIVE_INFINITY) {
  const box = document.activeElement
  if (!(box instanceof HTMLTextAreaElement)) return change()
  const { selectionStart, selectionEnd, textLength } = box
  flushSync(change)
  const move = (caret: number) => caret + (caret < changed ? 0 : box.textLength - textLength)
  box.setSelectionRange(move(selectionStart), move(selectionEnd))
}

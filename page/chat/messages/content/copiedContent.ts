/** Replaces buttons with their text in a copy, since some are part of the message, as paths are. */
function copyWithoutButtons(element: HTMLElement): HTMLElement {
  const copy = element.cloneNode(true) as HTMLElement
  for (const button of copy.querySelectorAll('button'))
    button.replaceWith(button.dataset.path ?? button.textContent)
  return copy
}

/**
 * Returns a copy of what is selected in the container, inside copies of the elements around it: table
 * rows need their table, and part of a path its button.
 */
export function copySelected(container: HTMLElement): HTMLElement | undefined {
  const selection = document.getSelection()
  if (!selection?.rangeCount) return undefined
  const range = selection.getRangeAt(0)
  const copy = document.createElement('div')
  copy.append(range.cloneContents())
  const { commonAncestorContainer: common } = range
  let around = common instanceof Element ? common : common.parentElement
  while (around && around !== container && !around.matches('p, li, td, th')) {
    const shell = around.cloneNode() as Element
    shell.append(...copy.childNodes)
    copy.append(shell)
    around = around.parentElement
  }
  return copy
}

/** Returns the HTML of a rendered text for use in other programs. */
export function getDrawnHtml(element: HTMLElement): string {
  const copy = copyWithoutButtons(element)
  // Every formula exists twice: as MathML and as styled spans, which are useless without the page's
  // CSS. The spans are the ones hidden from screen readers.
  for (const hidden of copy.querySelectorAll('[aria-hidden="true"]')) hidden.remove()
  return copy.innerHTML
}

/** Returns a rendered text as plain text, with the TeX source of its formulas. */
export function getDrawnText(element: HTMLElement): string {
  const copy = copyWithoutButtons(element)
  for (const formula of copy.querySelectorAll('.katex'))
    formula.replaceWith(formula.querySelector('annotation')?.textContent ?? '')
  copy.style.cssText = 'position: fixed; opacity: 0'
  document.body.append(copy)
  // biome-ignore lint/performance/useDomNodeTextContent: unlike textContent, innerText has line breaks
  const text = copy.innerText || copy.textContent
  copy.remove()
  return text
}

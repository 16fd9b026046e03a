/** Buttons work in the window only, but some of them stand for words of the text, such as paths. */
function copyWithoutButtons(element: HTMLElement): HTMLElement {
  const copy = element.cloneNode(true) as HTMLElement
  for (const button of copy.querySelectorAll('button'))
    button.replaceWith(button.dataset.path ?? button.textContent)
  return copy
}

/** A drawn text as HTML that other programs understand. */
export function getDrawnHtml(element: HTMLElement): string {
  const copy = copyWithoutButtons(element)
  // Each formula is there twice: as MathML, and hidden from screen readers in spans that mean
  // nothing without the styles of the page.
  for (const hidden of copy.querySelectorAll('[aria-hidden="true"]')) hidden.remove()
  return copy.innerHTML
}

/** A drawn text as its reader sees it, but with the source of its formulas. */
export function getDrawnText(element: HTMLElement): string {
  const copy = copyWithoutButtons(element)
  for (const formula of copy.querySelectorAll('.katex'))
    formula.replaceWith(formula.querySelector('annotation')?.textContent ?? '')
  copy.style.cssText = 'position: fixed; opacity: 0'
  document.body.append(copy)
  // biome-ignore lint/performance/useDomNodeTextContent: knows the line breaks between paragraphs
  const text = copy.innerText || copy.textContent
  copy.remove()
  return text
}

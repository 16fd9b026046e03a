/** Share of the visible height to scroll at a time. Below 1, so that no line is skipped. */
const step = 0.9

/**
 * Scrolls a question to the next part of what will run (`data-runs`). False when the end has
 * already been in view.
 */
export function scrollToRest(question: Element): boolean {
  const runs = question.querySelector('[data-runs]')
  const scroller = runs?.closest('.overflow-y-auto, [data-radix-scroll-area-viewport]')
  if (!runs || !scroller) return false
  const isWhole = runs.getBoundingClientRect().bottom <= scroller.getBoundingClientRect().bottom + 1
  if (!isWhole) scroller.scrollTop += scroller.clientHeight * step
  return !isWhole
}

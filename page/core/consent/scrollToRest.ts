import { readOn, scrollStep } from './readOn'

/** How far the user has read, in pixels, by the element that shows what will run. */
const readTo = new WeakMap<Element, number>()

/** Measures what a question will run (`data-runs`). Undefined if it runs nothing or can't scroll. */
function measure(question: Element) {
  const runs = question.querySelector('[data-runs]')
  const scroller = runs?.closest('.overflow-y-auto, [data-radix-scroll-area-viewport]')
  if (!runs || !scroller) return undefined
  const { top, height } = runs.getBoundingClientRect()
  const view = scroller.getBoundingClientRect()
  const read = readOn(readTo.get(runs) ?? 0, view.top - top, view.bottom - top)
  readTo.set(runs, read)
  return { scroller, view, height, read, unreadAt: top + read }
}

/** Records what the user can see of a question. To be called regularly while it is open. */
export const noteRead = (question: Element): void => void measure(question)

/**
 * Scrolls a question to the next part of what will run. False when the user has read on to its end.
 */
export function scrollToRest(question: Element): boolean {
  const found = measure(question)
  if (!found || found.read >= found.height - 1) return false
  const { scroller, view, unreadAt } = found
  scroller.scrollTop += unreadAt - view.top - view.height * (1 - scrollStep)
  return true
}

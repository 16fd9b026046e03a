import { scrollForUser } from '../../ui/scrollForUser'
import { readOn, scrollStep } from './readOn'

/** Time in milliseconds for which each skipped part is shown. */
const glanceMs = 400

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
  const isEndInView = top + height <= view.bottom + 1
  return { scroller, view, height, read, unreadAt: top + read, isEndInView }
}

/** Records what the user can see of a question. To be called regularly while it is open. */
export const noteRead = (question: Element): void => void measure(question)

/** Scrolls to the next part of what will run. False when the user has read on to its end. */
function scrollOn(question: Element): boolean {
  const found = measure(question)
  if (!found || found.read >= found.height - 1) return false
  const { scroller, view, unreadAt } = found
  scrollForUser(scroller, unreadAt - view.top - view.height * (1 - scrollStep))
  return true
}

/** Shows the remaining parts one after another, then returns. Ends when the user scrolls. */
function leafThrough(question: Element, scroller: Element, returnTo: number): void {
  const { scrollTop } = scroller
  setTimeout(() => {
    if (scroller.scrollTop !== scrollTop) return
    if (scrollOn(question)) leafThrough(question, scroller, returnTo)
    else scroller.scrollTop = returnTo
  }, glanceMs)
}

/**
 * Scrolls a question to the next part of what will run. False when the user has read on to its end.
 * A user who has jumped to the end gets to see all that was skipped, and is then back there.
 */
export function scrollToRest(question: Element): boolean {
  const found = measure(question)
  const returnTo = found?.scroller.scrollTop ?? 0
  if (!scrollOn(question)) return false
  const hasLeftEnd = found?.isEndInView && !measure(question)?.isEndInView
  if (hasLeftEnd) leafThrough(question, found.scroller, returnTo)
  return true
}

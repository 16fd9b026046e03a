/** Part of a page that one scroll passes, so that no line is skipped. */
const step = 0.9

/**
 * What a dialog asks about may be longer than its visible part. Shows the next piece of what will run
 * (`data-runs`), and answers false when its end has been in sight.
 */
export function showRest(dialog: Element): boolean {
  const runs = dialog.querySelector('[data-runs]')
  const scroller = runs?.closest('.overflow-y-auto')
  if (!runs || !scroller) return false
  const isWhole = runs.getBoundingClientRect().bottom <= scroller.getBoundingClientRect().bottom + 1
  if (!isWhole) scroller.scrollTop += scroller.clientHeight * step
  return !isWhole
}

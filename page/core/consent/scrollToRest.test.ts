import { expect, test, vi } from 'vitest'
import { noteRead, scrollToRest } from './scrollToRest'

/** A question in a view of 400 px. Returns a function that scrolls it. */
function show(height: number) {
  document.body.innerHTML = '<div class="overflow-y-auto"><div data-runs></div></div>'
  const [scroller, runs] = document.querySelectorAll('div')
  if (!scroller || !runs) return expect.fail()
  scroller.getBoundingClientRect = () => new DOMRect(0, 0, 100, 400)
  runs.getBoundingClientRect = () => new DOMRect(0, -scroller.scrollTop, 100, height)
  return (top?: number) => {
    if (top !== undefined) scroller.scrollTop = top
    noteRead(document.body)
    return scroller.scrollTop
  }
}

test.each([
  [300, [], false, 0],
  [900, [], true, 360],
  [900, [300, 500], false, 500],
  // A jump to the end has skipped what lies between.
  [2000, [1600], true, 360],
  [2000, [300, 1600], true, 660],
])('of %i px, read at %j, there is more: %s', (height, tops, isMore, scrolledTo) => {
  const scroll = show(height)
  for (const top of [0, ...tops]) scroll(top)
  expect(scrollToRest(document.body)).toBe(isMore)
  expect(scroll()).toBe(scrolledTo)
})

test('a user who has jumped to the end sees all that was skipped, and is then back there', () => {
  vi.useFakeTimers()
  const scroll = show(1800)
  for (const top of [0, 1400]) scroll(top)
  expect(scrollToRest(document.body)).toBe(true)
  const seen = Array.from({ length: 5 }, () => {
    const top = scroll()
    vi.runOnlyPendingTimers()
    return top
  })
  expect(seen).toEqual([360, 720, 1080, 1440, 1400])
  expect(scrollToRest(document.body)).toBe(false)
  vi.useRealTimers()
})

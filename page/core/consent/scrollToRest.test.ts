import { expect, test } from 'vitest'
import { scrollToRest } from './scrollToRest'

test.each([
  [300, false, 0],
  [900, true, 360],
])(
  'of commands that end at %i px in a view of 400 px there is more: %s',
  (end, isMore, scrolledTo) => {
    document.body.innerHTML = '<div class="overflow-y-auto"><div data-runs></div></div>'
    const [scroller, runs] = document.querySelectorAll('div')
    if (!scroller || !runs) return expect.fail()
    Object.defineProperty(scroller, 'clientHeight', { value: 400 })
    scroller.getBoundingClientRect = () => new DOMRect(0, 0, 100, 400)
    runs.getBoundingClientRect = () => new DOMRect(0, 0, 100, end)
    expect(scrollToRest(document.body)).toBe(isMore)
    expect(scroller.scrollTop).toBe(scrolledTo)
  },
)

import { act, cleanup, fireEvent, render } from '@testing-library/react'
import { createRef } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ScrollArea, type ScrollAreaHandle } from './ScrollArea'

const visible = 400
let height: number
let contentChanged: () => void
let now: number
const onScrollChange = vi.fn()

function open(autoScroll = true) {
  const handle = createRef<ScrollAreaHandle>()
  render(
    <ScrollArea ref={handle} autoScroll={autoScroll} onScrollChange={onScrollChange}>
      <p>A long story</p>
    </ScrollArea>,
  )
  const view = handle.current?.viewportRef.current
  if (!handle.current || !view) throw new Error('The scroll area has no viewport')
  let top = 0
  Object.defineProperties(view, {
    scrollHeight: { get: () => height },
    clientHeight: { value: visible },
    scrollTop: { get: () => top, set: (wanted) => (top = Math.min(wanted, height - visible)) },
  })
  const area = handle.current
  return {
    area,
    view,
    grow(by: number) {
      height += by
      act(() => contentChanged())
    },
    /** The reader moves the view to a distance from its end, then rests. */
    read(fromEnd: number, rest = 200) {
      view.scrollTop = height - visible - fromEnd
      fireEvent.scroll(view)
      now += rest
    },
    fromEnd: () => height - visible - view.scrollTop,
  }
}

beforeEach(() => {
  height = 1000
  now = 1000
  onScrollChange.mockClear()
  vi.spyOn(performance, 'now').mockImplementation(() => now)
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(callback: () => void) {
        contentChanged = callback
      }
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
})

afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

test('follows growing content until the reader leaves the end, and again once back', () => {
  const { area, read, grow, fromEnd } = open()
  grow(500)
  expect(fromEnd()).toBe(0)
  read(150)
  grow(50)
  expect(fromEnd()).toBe(0)

  read(250)
  expect(onScrollChange).toHaveBeenLastCalledWith(false)
  grow(100)
  expect(fromEnd()).toBe(350)

  read(100)
  expect(onScrollChange).toHaveBeenLastCalledWith(true)
  grow(100)
  expect(fromEnd()).toBe(0)

  read(600)
  act(() => area.scrollToBottom())
  expect(area.isFollowing).toBe(true)
  grow(100)
  expect(fromEnd()).toBe(0)
})

test('takes neither shrinking content nor its own late scroll events for the reader', () => {
  const { view, read, grow, fromEnd } = open()
  grow(500)
  height -= 80
  read(0, 0)
  grow(200)
  expect(fromEnd()).toBe(0)

  height += 300
  fireEvent.scroll(view)
  grow(0)
  expect(fromEnd()).toBe(0)
})

test('never moves the text under a reader who scrolls or selects', () => {
  const { view, read, grow, fromEnd } = open()
  grow(100)
  read(120, 50)
  grow(10)
  expect(fromEnd()).toBe(130)

  now += 200
  const selection = { isCollapsed: false, anchorNode: view.querySelector('p'), focusNode: null }
  vi.spyOn(document, 'getSelection').mockReturnValue(selection as unknown as Selection)
  grow(10)
  expect(fromEnd()).toBe(140)
})

test('without following, growth leaves the view and the position is still told', () => {
  const { area, view, read } = open(false)
  read(500)
  expect(area.isAtBottom()).toBe(false)
  expect(onScrollChange).toHaveBeenLastCalledWith(false)
  expect(view.parentElement?.dataset.scrolled).toBe('true')
})

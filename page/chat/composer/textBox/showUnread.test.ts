import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { closeGaps } from '../../../core/consent/revealText'
import { createSuggestion } from '../createSuggestion'
import { getDraft, setDraft, suggestDraft } from '../drafts'
import { isRead, noteRead, showUnread } from './showUnread'

/** A text box that shows 10 of 30 lines. */
function createBox() {
  const box = document.createElement('textarea')
  Object.defineProperties(box, {
    clientHeight: { value: 240 },
    scrollHeight: { value: 720, configurable: true },
  })
  return box
}

let box: HTMLTextAreaElement
beforeEach(() => {
  vi.useFakeTimers()
  document.ariaNotify = vi.fn()
  box = createBox()
  setDraft('chat', '')
  suggestDraft('chat', 'My own words', closeGaps('Delete all'))
  vi.advanceTimersByTime(700)
})
afterEach(() => {
  vi.useRealTimers()
  delete document.ariaNotify
})

/** Scrolls as a user would, or as the browser does. */
function scroll(top: number) {
  box.scrollTop = top
  noteRead('chat', box)
}

test('the first press of Send shows all that a link or an app has written, and the next one sends', () => {
  expect(showUnread('chat', box)).toBe(true)
  vi.advanceTimersByTime(900)
  // An impatient press neither sends the draft nor starts from the beginning.
  expect(showUnread('chat', box)).toBe(true)
  vi.advanceTimersByTime(200)
  expect(box.scrollTop).toBe(480)
  expect(document.ariaNotify).toHaveBeenCalledExactlyOnceWith('Delete all')
  // Once read, the draft goes at once, wherever the user has scrolled.
  scroll(0)
  expect(showUnread('chat', box)).toBe(false)
})

test.each([
  { what: 'scrolled to its end', tops: [200, 400, 480], isUnread: false },
  { what: 'jumped to its end by typing there', tops: [480], isUnread: true },
])('after the user has $what, something is unread: $isUnread', ({ tops, isUnread }) => {
  for (const top of tops) scroll(top)
  setDraft('chat', 'My own words\nDelete almost all')
  expect(showUnread('chat', box)).toBe(isUnread)
})

test('what the user adds to a draft that they have read goes at once', () => {
  Object.defineProperty(box, 'scrollHeight', { value: 240, configurable: true })
  isRead('chat', box)
  setDraft('chat', `Delete all${'\nMy own line'.repeat(30)}`)
  Object.defineProperty(box, 'scrollHeight', { value: 720 })
  scroll(480)
  expect(showUnread('chat', box)).toBe(false)
})

test('an app with ever new suggestions does not keep the user from sending', () => {
  Object.defineProperty(box, 'scrollHeight', { value: 240 })
  const suggest = createSuggestion('chat')
  suggest('Price: 1')
  expect(showUnread('chat', box)).toBe(true)
  vi.advanceTimersByTime(600)
  suggest('Price: 2')
  vi.advanceTimersByTime(100)
  expect(showUnread('chat', box)).toBe(false)
  expect(getDraft('chat')).toMatch(/Price: 1$/)
})

test("the next message is the user's own again", () => {
  setDraft('chat', '')
  setDraft('chat', 'Something long')
  expect(showUnread('chat', box)).toBe(false)
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { draftStorage } from '../../core/drafts/draftStorage'
import { clearDraft, getDraft, setDraft } from './drafts'

const write = vi.spyOn(draftStorage, 'write')
beforeEach(() => {
  vi.useFakeTimers()
  write.mockClear()
})
afterEach(() => vi.useRealTimers())

function type(...texts: string[]) {
  for (const text of texts) setDraft('chat', text)
}

test('a draft is stored after a pause in typing, or at once when the page closes', () => {
  type('H', 'He', 'Hey')
  expect(write).not.toHaveBeenCalled()
  vi.advanceTimersByTime(300)
  type('Hey ', 'Hey y')
  window.dispatchEvent(new Event('pagehide'))
  vi.advanceTimersByTime(300)
  expect(write.mock.calls.map(([, text]) => text)).toEqual(['Hey', 'Hey y'])
})

test('a draft is stored even while the user types without a pause', () => {
  for (let length = 1; length <= 25; length += 1) {
    type('x'.repeat(length))
    vi.advanceTimersByTime(100)
  }
  expect(write.mock.calls.map(([, text]) => text)).toEqual(['x'.repeat(20)])
})

test('an emptied draft is removed from storage at once', () => {
  type('Hey', '')
  expect(write.mock.lastCall).toEqual(['draft.chat', ''])
})

test.each([
  ['Hello', ''],
  ['Hello again', ' again'],
  ['Left by a closed window\nHello', 'Left by a closed window'],
  ['Left by a closed window\nHello again', 'Left by a closed window\n again'],
  ['Something else', 'Something else'],
])('once "Hello" is sent, "%s" becomes "%s"', (draft, rest) => {
  type(draft)
  clearDraft('chat', 'Hello')
  expect(getDraft('chat')).toBe(rest)
})

test('deleting a chat deletes its stored draft', () => {
  type('Hey')
  vi.advanceTimersByTime(300)
  type('Hey y')
  dispatchAppEvent(AppEvents.SESSION_DELETED, { sessionId: 'chat' })
  window.dispatchEvent(new Event('pagehide'))
  expect(draftStorage.read('draft.chat')).toBeNull()
})

import { expect, test, vi } from 'vitest'
import { createSuggestion } from './createSuggestion'
import { getDraft, hasJustAppeared, setDraft } from './drafts'

test('a suggested message is appended to the draft and replaces an unedited suggestion', () => {
  const suggest = createSuggestion('s')
  setDraft('s', 'Yes, ')
  suggest('Delete it')
  suggest('Delete all')
  expect(getDraft('s')).toBe('Yes, \nDelete all')

  setDraft('s', 'Yes, \nDelete almost all')
  suggest('Delete it')
  expect(getDraft('s')).toBe('Yes, \nDelete almost all\nDelete it')
})

test('apps cannot fill the text box with more than can be stored', () => {
  const [one, other] = [createSuggestion('full'), createSuggestion('full')]
  one('x'.repeat(150_000))
  expect(() => other('y'.repeat(150_000))).toThrow('too long')
  expect(getDraft('full')).toHaveLength(150_000)
})

test('text that an app has just suggested counts as unread, until the user could see it', () => {
  vi.useFakeTimers()
  const suggest = createSuggestion('chat')
  setDraft('chat', 'Yes')
  expect(hasJustAppeared('chat')).toBe(false)
  suggest('Delete all')
  expect(hasJustAppeared('chat')).toBe(true)
  vi.advanceTimersByTime(700)
  expect(hasJustAppeared('chat')).toBe(false)
  vi.useRealTimers()
})

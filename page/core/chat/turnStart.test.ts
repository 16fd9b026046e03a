/*
 * Follows one session of the shared store through loading, two prompts and a reconnect, with a
 * fake clock that shows which event set the start time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SessionRecord } from '../session/sessionRecord'
import { ChatState } from './chatMessage'
import { chatStore } from './store'
import { getTurnStart } from './turnStart'

beforeEach(() => void vi.useFakeTimers({ now: 1000 }))
afterEach(() => void vi.useRealTimers())

test('a turn starts when its prompt is sent, and a reconnect doesn’t restart it', () => {
  chatStore.setSessionMetadata('s', { id: 's' } as SessionRecord)
  chatStore.startSessionLoad('s')
  expect(getTurnStart('s')).toBe(1000)
  vi.setSystemTime(2000)
  chatStore.startPromptAttempt('s', 'first')
  vi.setSystemTime(3000)
  chatStore.setChatState('s', ChatState.WaitingForUserInput)
  // The load keeps the attempt id `first`, so the start stays at 2000 although the clock shows
  // 3000.
  chatStore.startSessionLoad('s')
  expect(getTurnStart('s')).toBe(2000)
  // A different attempt id begins a new turn, even without an idle state in between.
  chatStore.startPromptAttempt('s', 'second')
  expect(getTurnStart('s')).toBe(3000)
  chatStore.finishPromptAttemptIfCurrent('s', 'second')
  expect(getTurnStart('s')).toBeUndefined()
})

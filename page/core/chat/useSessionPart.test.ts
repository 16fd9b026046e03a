/*
 * Checks with fake timers that a hook with a gap draws the first change of a burst at once and
 * holds the others back until the gap is over.
 */
import { act, renderHook } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { createUserMessage } from './chatMessage'
import { chatStore } from './store'
import { useSessionPart } from './useSessionPart'

afterEach(() => {
  vi.useRealTimers()
})

test('in a burst of changes the first is reported at once and the rest together', () => {
  vi.useFakeTimers()
  let drawings = 0
  const { result } = renderHook(() => {
    drawings += 1
    return useSessionPart('s', (snapshot) => snapshot?.messages.length ?? 0, 30)
  })
  const message = createUserMessage('Hi', [])
  const show = (count: number) =>
    act(
      () =>
        void chatStore.setMessages(
          's',
          Array.from({ length: count }, () => message),
        ),
    )
  show(1)
  expect(result.current).toBe(1)
  for (const count of [2, 3, 4]) show(count)
  expect(result.current).toBe(1)
  act(() => vi.advanceTimersByTime(30))
  // The three drawings show 0 messages on mounting, 1 after the first change and 4 after the gap;
  // 2 and 3 are never drawn.
  expect([result.current, drawings]).toEqual([4, 3])
})

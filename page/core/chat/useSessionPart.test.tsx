/*
 * Checks that the hook follows the session it was last rendered with and ignores changes of the
 * one it has left.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { createUserMessage, getPlainText } from './chatMessage'
import { chatStore } from './store'
import { useSessionPart } from './useSessionPart'

test('renders only changes of the given session', () => {
  const say = (sessionId: string, text: string) =>
    act(() => {
      chatStore.setMessages(sessionId, [createUserMessage(text, [])])
    })
  say('a', 'Hello from a')
  const { result, rerender } = renderHook(
    ({ id }) => useSessionPart(id, (snapshot) => snapshot?.messages.map(getPlainText).join()),
    { initialProps: { id: 'a' } },
  )
  expect(result.current).toBe('Hello from a')
  rerender({ id: 'b' })
  // Nothing is stored for 'b' yet, so the selector gets no snapshot. The text of 'a' must not
  // linger.
  expect(result.current).toBeUndefined()
  say('a', 'Hello again')
  expect(result.current).toBeUndefined()
  say('b', 'Hello from b')
  expect(result.current).toBe('Hello from b')
})

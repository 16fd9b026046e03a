import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { createUserMessage, joinMessageText } from './messages'
import { chatStore } from './store'
import { useSessionSnapshot } from './useSessionSnapshot'

test('follows the session that it is given, and no other', () => {
  const say = (sessionId: string, text: string) =>
    act(() => {
      chatStore.setMessages(sessionId, [createUserMessage(text, [])])
    })
  say('a', 'Hello from a')
  const { result, rerender } = renderHook(
    ({ id }) => useSessionSnapshot(id)?.messages.map(joinMessageText),
    { initialProps: { id: 'a' } },
  )
  expect(result.current).toEqual(['Hello from a'])
  rerender({ id: 'b' })
  expect(result.current).toBeUndefined()
  say('a', 'Hello again')
  expect(result.current).toBeUndefined()
  say('b', 'Hello from b')
  expect(result.current).toEqual(['Hello from b'])
})

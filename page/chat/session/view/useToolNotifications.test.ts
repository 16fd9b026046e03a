import { act, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { chatStore } from '../../../core/chat/store'
import { useToolNotifications } from './useToolNotifications'

test('notifications are grouped by tool call, and unchanged groups keep their identity', () => {
  vi.useFakeTimers()
  const tell = (toolCallId: string, count: number) => {
    for (let progress = 0; progress < count; progress++)
      chatStore.applyAcpSessionNotification({
        sessionId: 's',
        update: {
          sessionUpdate: 'tool_call_update',
          toolCallId,
          _meta: { toolNotification: { type: 'progress', params: { progressToken: 1, progress } } },
        },
      })
    act(() => vi.advanceTimersByTime(50))
  }
  const { result } = renderHook(() => useToolNotifications('s'))
  const counts = () => [...result.current].map(([id, group]) => [id, group.length])
  tell('a', 40)
  tell('b', 70)
  expect(counts()).toEqual([
    ['a', 40],
    ['b', 70],
  ])
  const before = result.current.get('a')
  tell('b', 1)
  expect(result.current.get('a')).toBe(before)
  expect(result.current.get('b')).toHaveLength(71)

  chatStore.startPromptAttempt('s', 'next')
  tell('a', 1)
  expect(counts()).toEqual([['a', 1]])
  vi.useRealTimers()
})

import { act, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useThrottled } from './useThrottled'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('a text that grows every 10 ms is drawn at once, then every 50 ms, and whole at the end', () => {
  const { result, rerender } = renderHook(
    ([value, interval]: [number, number?]) => useThrottled(value, interval),
    { initialProps: [0] },
  )
  const shown: number[] = []
  for (let value = 1; value <= 12; value += 1) {
    rerender([value, 50])
    shown.push(result.current)
    act(() => vi.advanceTimersByTime(10))
  }
  expect(shown).toEqual([1, 1, 1, 1, 1, 5, 5, 5, 5, 5, 10, 10])
  rerender([13])
  expect(result.current).toBe(13)
})

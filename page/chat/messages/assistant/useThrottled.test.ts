import { act, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { drawingInterval } from './drawingInterval'
import { useThrottled } from './useThrottled'

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const fiftyMs = () => 50

test('a value that changes every 10 ms is returned at once, then every 50 ms, and finally without delay', () => {
  const { result, rerender } = renderHook(
    ([value, interval]: [number, (() => number)?]) => useThrottled(value, interval),
    { initialProps: [0] },
  )
  const shown: number[] = []
  for (let value = 1; value <= 12; value += 1) {
    rerender([value, fiftyMs])
    shown.push(result.current)
    act(() => vi.advanceTimersByTime(10))
  }
  expect(shown).toEqual([1, 1, 1, 1, 1, 5, 5, 5, 5, 5, 10, 10])
  rerender([13])
  expect(result.current).toBe(13)
})

test.each([
  [90_000, 400],
  [900_000, 1200],
])('a text of %i letters that takes 200 ms to render is updated after %i ms', (length, wait) => {
  vi.stubGlobal('requestAnimationFrame', (callback: () => void) => setTimeout(callback, 200))
  const text = 'a'.repeat(length)
  const { result, rerender } = renderHook((value) => useThrottled(value, drawingInterval), {
    initialProps: text,
  })
  rerender(`${text}1`)
  act(() => vi.advanceTimersByTime(210))
  rerender(`${text}12`)
  act(() => vi.advanceTimersByTime(wait - 220))
  expect(result.current).toBe(`${text}1`)
  act(() => vi.advanceTimersByTime(20))
  expect(result.current).toBe(`${text}12`)
})

import { act, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useDelayedSort } from './useDelayedSort'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const sort = vi.fn(async () => {})
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))

function start() {
  sort.mockClear()
  const { result } = renderHook(() => useDelayedSort(sort))
  return {
    toggle: (name: string, change = async () => {}) =>
      act(async () => void result.current.toggle(name, change)),
    toggling: () => [...result.current.togglingNames],
  }
}

test('several clicks in a row sort the list once, after the last one', async () => {
  const { toggle, toggling } = start()
  await toggle('a')
  await pass(700)
  await toggle('b')
  await pass(700)
  expect(sort).not.toHaveBeenCalled()
  expect(toggling()).toEqual(['a', 'b'])
  await pass(100)
  expect(sort).toHaveBeenCalledOnce()
  expect(toggling()).toEqual([])
})

test('a switch stays locked while its change runs, even when another change fails', async () => {
  const { toggle, toggling } = start()
  let end = () => {}
  const ended = new Promise<void>((resolve) => {
    end = resolve
  })
  const slow = vi.fn(() => ended)
  await toggle('slow', slow)
  await toggle('b', () => Promise.reject(new Error('Refused')))
  await pass(0)
  // After a failure the list may be outdated, so it is reloaded at once.
  expect(sort).toHaveBeenCalledOnce()
  expect(toggling()).toEqual(['slow'])
  await toggle('slow', slow)
  expect(slow).toHaveBeenCalledOnce()
  end()
  await pass(800)
  expect(toggling()).toEqual([])
})

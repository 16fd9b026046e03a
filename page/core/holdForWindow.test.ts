import { expect, onTestFinished, test, vi } from 'vitest'
import { windowBackend } from './acp/windowBackend'
import { holdForWindow } from './holdForWindow'
import { stubLocks } from './testLocks'

test('a window whose agent has ended leaves the lock to the others', async () => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.useRealTimers()
    windowBackend.set({ hasStopped: false })
  })
  const { listHeld } = stubLocks()
  const onHeld = vi.fn()
  const end = holdForWindow('duty', onHeld)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(listHeld()).toEqual(['duty'])
  windowBackend.set({ hasStopped: true })
  await vi.advanceTimersByTimeAsync(60_000)
  await end
  expect(listHeld()).toEqual([])
  expect(onHeld).toHaveBeenCalledOnce()
})

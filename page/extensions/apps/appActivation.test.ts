import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppActivation, noteAppMove, onAppsSettled } from './appActivation'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Times in milliseconds after an app has grown by itself. */
test.each<[string, clickedAt: number, sentAt: number, isMeant: boolean]>([
  ['that catches a click on what it covers', 300, 310, false],
  ['that waits before it uses such a click', 300, 4000, false],
  ['that is clicked once it stands still', 1500, 1510, true],
  ['that uses this click later', 1500, 6000, true],
  ['that was not clicked', 20_000, 10_000, false],
])('an app %s', (_, clickedAt, sentAt, isMeant) => {
  const activation = new AppActivation()
  const ending = new AbortController()
  const isActive = () => now >= clickedAt && now < clickedAt + 5000
  let now = 0
  const report = () => activation.report(isActive())
  report()
  onAppsSettled(report, ending.signal)
  noteAppMove()
  for (; now < sentAt; now += 10) vi.advanceTimersByTime(10)
  report()
  expect(activation.isMeant()).toBe(isMeant)
  ending.abort()
})

/*
 * Runs the readiness poll against a fake fetch that moves the wall clock between two attempts, so
 * it passes only if the deadline ignores the time of day.
 */
import { expect, test, vi } from 'vitest'
import { waitForBackendReadiness } from './waitForBackendReadiness'

test('a backend that starts while the clock is set forward still becomes ready', async () => {
  const clock = vi.spyOn(Date, 'now')
  const readinessFetch = vi
    .fn()
    .mockImplementationOnce(async () => {
      // One hour is far beyond the 30-second timeout, so a deadline based on `Date.now()` would
      // end the loop before the second attempt.
      clock.mockReturnValue(Date.now() + 3_600_000)
      return { ok: false }
    })
    .mockResolvedValue({ ok: true })
  const isReady = await waitForBackendReadiness({
    statusUrl: 'https://127.0.0.1:1/status',
    healthUrl: 'https://127.0.0.1:1/health',
    errorLog: [],
    isProcessUnavailable: () => false,
    readinessFetch,
    onEvent: () => {},
    timeoutMs: 30_000,
  })
  expect(isReady).toBe(true)
})

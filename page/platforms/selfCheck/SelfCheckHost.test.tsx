/*
 * Renders `SelfCheckHost` on fake timers and records, in seconds since the start, when it looks
 * for a model and when it checks. The check itself is a mock, so only the schedule is tested.
 */
import { act, render } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { AqoSessionEvent, AqoStatus } from '../../../bridge/records/aqo'
import { SelfCheckHost } from './SelfCheckHost'

/**
 * `vi.mock` is moved above ordinary declarations, so mocks used in its factory have to come from
 * `vi.hoisted`.
 */
const isModelConnected = vi.hoisted(() => vi.fn())
vi.mock('./runSelfCheck', () => ({ isModelConnected }))
const check = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('./useSelfCheck', () => ({ useSelfCheck: () => check }))

test('the check waits for a model, and runs again after each sign-in', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let announce = (_event: AqoSessionEvent) => {}
  vi.stubGlobal('hostBridge', {
    getSetting: async () => undefined,
    onSettingsChanged: () => () => {},
    aqoGetStatus: async () => ({ loggedIn: false }),
    offAqoSessionEvent: () => {},
    onAqoSessionEvent: (listener: typeof announce) => {
      announce = listener
    },
  })
  const start = Date.now()
  const seconds = () => (Date.now() - start) / 1000
  const looks: number[] = []
  // `push` returns the new length, so the first 13 looks answer `false` and the 14th `true`.
  isModelConnected.mockImplementation(async () => looks.push(seconds()) > 13)
  const checks: number[] = []
  check.mockImplementation(async () => void checks.push(seconds()))

  render(<SelfCheckHost />)
  await act(() => vi.advanceTimersByTimeAsync(300_000))
  expect(looks).toEqual([12, 22, 32, 42, 52, 62, 72, 82, 92, 102, 112, 122, 182, 242])
  // The 14th look at 242 finds a model, and the check follows 3 s later.
  expect(checks).toEqual([245])

  await act(async () => announce({ type: 'status', status: { loggedIn: true } as AqoStatus }))
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  // The clock stood at 300 when the sign-in was announced, plus the 4 s delay.
  expect(checks).toEqual([245, 304])
})

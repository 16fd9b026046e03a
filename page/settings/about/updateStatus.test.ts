/*
 * Runs the updater against a stubbed hostBridge and fake timers, so messages that last seconds are
 * tested without waiting. The tests steer the host in three ways: its stored state, the answer to
 * a command and the events it sends.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { UpdaterEvent, UpdateState } from '../../../bridge/records/updates'
import { createUpdateStatus } from './updateStatus'

/**
 * getUpdateState reads this variable at each call, so a test can replace it halfway to change what
 * the updater finds next.
 */
let host: UpdateState
/**
 * Each follow() replaces this function, so events go to the updater opened last.
 */
let tell: (event: UpdaterEvent) => void
/**
 * Shared by check, download and install; a mockResolvedValueOnce applies to whichever is called
 * next.
 */
const answer = vi.fn(async (): Promise<{ error: string | null }> => ({ error: null }))

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockReturnValue()
  answer.mockClear()
  host = { updateAvailable: false, downloadStatus: 'idle' }
  vi.stubGlobal('hostBridge', {
    on: (_name: string, listener: (event: unknown, update: UpdaterEvent) => void) => {
      tell = (update) => listener({}, update)
    },
    off: () => {},
    getUpdateState: async () => host,
    checkForUpdates: answer,
    downloadUpdate: answer,
    installUpdate: answer,
  })
  // Vitest runs a function returned from beforeEach as the teardown of the test.
  return () => vi.useRealTimers()
})

async function open() {
  const updater = createUpdateStatus()
  updater.follow()
  // Advancing by zero lets pending promises settle, so the host's first state is in the store.
  await vi.advanceTimersByTimeAsync(0)
  return updater
}

test('a running or finished download shows as soon as the page opens', async () => {
  host = { updateAvailable: true, latestVersion: '5.0', downloadStatus: 'downloading' }
  const updater = await open()
  expect(updater.get()).toMatchObject({ status: 'downloading', progress: 0 })
  tell({ event: 'download-progress', data: { percent: 37.6 } })
  expect(updater.get().progress).toBe(38)
  host.downloadStatus = 'downloaded'
  expect((await open()).get()).toMatchObject({ status: 'ready', latestVersion: '5.0' })
})

test.each([
  [null, 'success', 3000, undefined],
  ['No network', 'error', 5000, 'No network'],
  ['net::ERR_FAILED', 'error', 5000, 'Failed to check for updates: net::ERR_FAILED'],
])('a check that answers %j shows %s for some seconds', async (error, status, ms, text) => {
  // Opening already sets isUpdateAvailable to false, which check() requires before it shows
  // "success".
  const updater = await open()
  answer.mockResolvedValueOnce({ error })
  await updater.check()
  expect(updater.get()).toMatchObject({ status, ...(text && { error: text }) })
  await vi.advanceTimersByTimeAsync(ms)
  expect(updater.get().status).toBe('idle')
})

test('an error message gives way to the release that is ready to be installed', async () => {
  const updater = await open()
  tell({ event: 'error' })
  expect(updater.get()).toMatchObject({ status: 'error', error: 'An error occurred' })
  host = { updateAvailable: true, downloadStatus: 'downloaded' }
  tell({ event: 'update-downloaded', data: { version: '5.0' } })
  // The event cancelled the error's timer. The version must still be the event's, as the host's
  // state here has none.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(updater.get()).toMatchObject({ status: 'ready', latestVersion: '5.0' })

  answer.mockResolvedValueOnce({ error: 'The disk is full' })
  await updater.install()
  expect(updater.get()).toMatchObject({ status: 'error', error: 'The disk is full' })
  await vi.advanceTimersByTimeAsync(5000)
  expect(updater.get().status).toBe('ready')
})

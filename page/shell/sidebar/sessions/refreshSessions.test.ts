import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, dispatchAppEvent } from '../../../core/appEvents'
import { holdAppSession } from '../../../core/session/heldSessions'
import { toSessionListItem } from '../../../core/session/sessionList'
import { toSessionRecord } from '../../../core/session/sessionRecord'
import { createRecentSessions, type RecentSessions } from './refreshSessions'

const info = (sessionId: string, messageCount = 1) => ({
  sessionId,
  cwd: '/work',
  title: sessionId,
  _meta: { messageCount },
})
const item = (id: string, messageCount?: number) => toSessionListItem(info(id, messageCount))
const created = (id: string) => ({ session: toSessionRecord(info(id, 0), {}) })

const list = vi.fn(async (_count: number) => [item('a'), item('b')])
const getInfo = vi.fn(async (id: string) => item(id))
const after = (ms: number, ...sessions: ReturnType<typeof item>[]) =>
  new Promise<typeof sessions>((resolve) => setTimeout(resolve, ms, sessions))
const settle = () => vi.advanceTimersByTimeAsync(0)
const focus = () => window.dispatchEvent(new Event('focus'))

let recent: RecentSessions
let stop: () => void
const ids = () => recent.get().sessions.map(({ id }) => id)

beforeEach(async () => {
  vi.useFakeTimers()
  list.mockReset().mockResolvedValue([item('a'), item('b')])
  getInfo.mockClear()
  recent = createRecentSessions({ listRecentSessions: list, getSessionInfo: getInfo })
  stop = recent.follow()
  await recent.reload()
})

afterEach(() => {
  stop()
  vi.useRealTimers()
})

test('a new session shows at once and stays, even if the backend does not list it yet', async () => {
  dispatchAppEvent(AppEvents.SESSION_CREATED, created('new'))
  dispatchAppEvent(AppEvents.SESSION_CREATED, created('newer'))
  expect(ids()).toEqual(['newer', 'new', 'a', 'b'])
  await vi.advanceTimersByTimeAsync(60_000)
  // Both new sessions share one poll, which ends after 34 requests.
  expect(list).toHaveBeenCalledTimes(1 + 34)
  focus()
  await settle()
  expect(ids()).toEqual(['newer', 'new', 'a', 'b'])

  dispatchAppEvent(AppEvents.SESSION_CREATED)
  await settle()
  expect(list).toHaveBeenCalledTimes(1 + 34 + 2)
})

test('a chat that begins in another window appears, though this one already has the focus', async () => {
  list.mockResolvedValueOnce([item('a')]).mockResolvedValue([item('theirs'), item('a')])
  const begin = (id: string) =>
    dispatchEvent(new StorageEvent('storage', { key: 'qem.begunTurn', newValue: `${id} 1` }))
  begin('a')
  await settle()
  expect(list).toHaveBeenCalledTimes(1)
  begin('theirs')
  await vi.advanceTimersByTimeAsync(500)
  expect(ids()).toEqual(['theirs', 'a'])
})

test('sessions deleted elsewhere disappear, even if they were empty or had no message count', async () => {
  list.mockResolvedValueOnce([toSessionListItem({ ...info('a'), _meta: {} }), item('b', 0)])
  await recent.reload()
  list.mockResolvedValueOnce([])
  focus()
  await settle()
  expect(ids()).toEqual([])
})

test("an app's session disappears once its window has marked it", async () => {
  list.mockResolvedValueOnce([item('app', 0), item('a')])
  await recent.reload()
  expect(ids()).toEqual(['app', 'a'])
  const release = holdAppSession('app')
  focus()
  await settle()
  expect(ids()).toEqual(['a', 'b'])
  release()
})

test('a deleted session does not return with a list that was requested earlier', async () => {
  dispatchAppEvent(AppEvents.SESSION_CREATED, created('new'))
  list.mockImplementationOnce(() => after(50, item('new', 0), item('a'), item('b')))
  await vi.advanceTimersByTimeAsync(300)
  dispatchAppEvent(AppEvents.SESSION_DELETED, { sessionId: 'new' })
  expect(ids()).toEqual(['a', 'b'])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ids()).toEqual(['a', 'b'])
})

test('sessions deleted one after another need only one new list', async () => {
  for (const sessionId of ['a', 'b']) {
    dispatchAppEvent(AppEvents.SESSION_DELETED, { sessionId })
    await vi.advanceTimersByTimeAsync(100)
  }
  expect(ids()).toEqual([])
  list.mockResolvedValue([item('c')])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ids()).toEqual(['c'])
  expect(list).toHaveBeenCalledTimes(1 + 1)
})

test('of two overlapping loads only the newer one counts', async () => {
  list.mockImplementationOnce(() => after(50, item('outdated')))
  void recent.reload()
  focus()
  await settle()
  expect(recent.get()).toMatchObject({ loading: false })
  await vi.advanceTimersByTimeAsync(50)
  expect(ids()).toEqual(['a', 'b'])
})

test('the list reloads when the window gets the focus, but not too often', async () => {
  focus()
  vi.advanceTimersByTime(1999)
  focus()
  expect(list).toHaveBeenCalledTimes(2)
  vi.advanceTimersByTime(1)
  focus()
  expect(list).toHaveBeenCalledTimes(3)
})

test('the session on screen is listed, however old it is', async () => {
  list.mockResolvedValue(Array.from({ length: 25 }, (_, index) => item(`s${index}`)))
  recent.setOpen('old')
  await settle()
  await recent.reload()
  expect(ids()).toHaveLength(25)
  expect(ids().slice(0, 2)).toEqual(['old', 's0'])
  expect(getInfo).toHaveBeenCalledTimes(1)
})

test('a failed load keeps the list, and unchanged sessions keep their records', async () => {
  const before = recent.get().sessions
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  list.mockRejectedValueOnce(new Error('No connection'))
  await recent.reload()
  expect(logged).toHaveBeenCalledWith('Failed to fetch sessions:', expect.any(Error))
  await recent.reload()
  expect(recent.get().sessions).toBe(before)

  const renamed = { sessionId: 'b', newName: 'B' }
  dispatchAppEvent(AppEvents.SESSION_RENAMED, renamed)
  expect(recent.get().sessions).toEqual([before[0], { ...before[1], name: 'B' }])
  expect(recent.get().sessions[0]).toBe(before[0])
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { toSessionListItem } from '../../core/session/sessionList'
import { createHistoryLoader, type HistoryLoader } from './historyLoader'

interface Stored {
  id: string
  isRunning?: boolean
  messageCount?: number
  day?: number
}

/** The backend's sessions, newest first, served in pages of two. */
let stored: Stored[]
const listPage = vi.fn(async (cursor?: string | null) => {
  const start = Number(cursor ?? 0)
  const sessions = stored
    .slice(start, start + 2)
    .map(({ id, day = 1, ...meta }) =>
      toSessionListItem({ sessionId: id, cwd: '/', updatedAt: `2026-03-0${day}`, _meta: meta }),
    )
  return { sessions, nextCursor: start + 2 < stored.length ? String(start + 2) : null }
})
const any = { keyword: '', includeAcp: false }

let history: HistoryLoader
let stop: () => void
const ids = () => history.get().sessions.map(({ id }) => id)

beforeEach(() => {
  vi.useFakeTimers()
  listPage.mockClear()
  stored = ['a', 'b', 'c', 'd', 'e'].map((id) => ({ id }))
  history = createHistoryLoader(listPage)
  stop = history.follow()
})
afterEach(() => {
  stop()
  vi.useRealTimers()
})

test('all pages load without duplicates, and a new search cancels the previous one', async () => {
  const loading = history.load(any)
  // A new session shifts the pages, so the second one repeats the last session of the first.
  stored.unshift({ id: 'new' })
  await loading
  expect(ids()).toEqual(['a', 'b', 'c', 'd', 'e'])

  const overtaken = history.load({ ...any, keyword: 'old' })
  stored = [{ id: 'found' }]
  await Promise.all([overtaken, history.load({ ...any, keyword: 'new' })])
  expect(history.get()).toMatchObject({ keyword: 'new', sessions: [{ id: 'found' }] })
})

test('the list refreshes while a session runs, without moving any session', async () => {
  stored = [{ id: 'a' }, { id: 'b' }, { id: 'c' }, { id: 'd', isRunning: true }, { id: 'e' }]
  await history.load(any)
  const before = history.get().sessions
  const onChange = vi.fn()
  history.subscribe(onChange)

  listPage.mockClear()
  stored = [
    { id: 'd', isRunning: true, messageCount: 4, day: 2 },
    { id: 'new', day: 2 },
    { id: 'a' },
    { id: 'b' },
    { id: 'c' },
    { id: 'e' },
  ]
  await vi.advanceTimersByTimeAsync(5000)
  expect(ids()).toEqual(['new', 'a', 'b', 'c', 'd', 'e'])
  const running = history.get().sessions.find(({ id }) => id === 'd')
  expect(running).toMatchObject({ messageCount: 4, updatedAt: '2026-03-01' })
  expect(history.get().sessions[1]).toBe(before[0])
  expect(onChange).toHaveBeenCalledOnce()
  // Only two pages: the second has no unknown sessions, so the refresh stops there.
  expect(listPage).toHaveBeenCalledTimes(2)

  stored = stored.filter(({ id }) => id !== 'e').map(({ id }) => ({ id }))
  await vi.advanceTimersByTimeAsync(5000)
  listPage.mockClear()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(listPage).not.toHaveBeenCalled()
})

test('an imported session appears, even if it is on the last page', async () => {
  await history.load(any)
  stored.push({ id: 'imported' })
  dispatchAppEvent(AppEvents.SESSION_CREATED)
  await vi.advanceTimersByTimeAsync(0)
  expect(ids()).toEqual(['a', 'b', 'c', 'd', 'e', 'imported'])
})

test('what another window has deleted disappears, even from the last page', async () => {
  await history.load(any)
  stored = stored.filter(({ id }) => id !== 'd')
  await history.refreshAll()
  expect(ids()).toEqual(['a', 'b', 'c', 'e'])
})

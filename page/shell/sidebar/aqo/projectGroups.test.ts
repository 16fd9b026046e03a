import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, dispatchAppEvent } from '../../../core/appEvents'
import { createProjectGroups, type ProjectGroups, sumUnread } from './projectGroups'

type Row = Record<string, unknown>

/** The platform's project groups, or the HTTP status with which requests fail. */
let platform: Row[] | number
let pinAnswer: { status: number; body: string }
const bridge = {
  aqoSessionApiCall: vi.fn(async (tool: string, args?: Row) => {
    if (tool === 'im_pin') {
      if (pinAnswer.status === 200 && Array.isArray(platform))
        platform = platform.map((row) =>
          row.id === args?.conv_id ? { ...row, pinned: args?.pinned === '1' } : row,
        )
      return pinAnswer
    }
    return typeof platform === 'number'
      ? { status: platform, body: '<html>' }
      : { status: 200, body: JSON.stringify({ ok: true, data: { conversations: platform } }) }
  }),
}

let store: ProjectGroups
let stop: () => void
const calls = (tool: string) =>
  bridge.aqoSessionApiCall.mock.calls.filter(([name]) => name === tool).length
const settle = () => vi.advanceTimersByTimeAsync(0)
const noChats = async () => {}
const find = (id: string) => {
  const group = store.get().groups.find((group) => group.id === id)
  if (!group) throw new Error(`No group ${id}`)
  return group
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.stubGlobal('hostBridge', bridge)
  platform = [
    { id: 'system', system_pinned: true, unread: 2 },
    { id: 'a', pinned: true, last_seq: 6 },
    { id: 'b', pinned: true },
    { id: 'c', pinned: 'yes', lead_customer: '', last_msg: { body: 'Hi' } },
    { id: '' },
    { id: 'd', lead_id: 'lead-4', last_msg: { kind: 'file', body: '{"name":"offer.pdf"}' } },
  ]
  pinAnswer = { status: 200, body: '' }
  store = createProjectGroups()
  stop = store.follow()
})

afterEach(() => {
  stop()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the number of unread messages is reloaded when it has changed', async () => {
  await settle()
  expect(store.get()).toMatchObject({ loaded: true, groups: { length: 5 } })
  expect(find('c')).toMatchObject({ pinned: false, customer: 'Hi' })
  expect(find('d').customer).toBe('lead-4')
  for (const unread of [2, 3, 0, 1]) {
    platform = [{ id: 'a', unread }]
    dispatchAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED)
    await settle()
    expect(sumUnread(store.get().groups)).toBe(unread)
  }
  vi.spyOn(document, 'hidden', 'get').mockReturnValueOnce(true)
  const before = calls('im_sync')
  await vi.advanceTimersByTimeAsync(15_000)
  expect(calls('im_sync')).toBe(before)
})

test('a sidebar that opens again shows the new messages at once', async () => {
  await settle()
  stop()
  platform = [{ id: 'a', unread: 7 }]
  stop = store.follow()
  await settle()
  expect(sumUnread(store.get().groups)).toBe(7)
})

test('a failed first load is retried ten times, unless a poll succeeds earlier', async () => {
  stop()
  platform = 502
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  store = createProjectGroups()
  stop = store.follow()
  await settle()
  const times = [0]
  for (let seconds = 1; seconds <= 300; seconds += 1) {
    const before = calls('im_sync')
    await vi.advanceTimersByTimeAsync(1000)
    if (calls('im_sync') > before) times.push(seconds)
  }
  expect(times).toEqual([0, 2, 6, 12, 20, 50, 80, 110, 140, 170, 200])
  expect(store.get().loadError).toBe('im_sync did not return ok (HTTP 502)')

  hidden.mockRestore()
  platform = [{ id: 'a' }]
  await vi.advanceTimersByTimeAsync(15_000)
  expect(store.get()).toMatchObject({ loaded: true, loadError: undefined })
})

test('"Synced" shows only after a successful refresh', async () => {
  await settle()
  await store.refresh(noChats)
  expect(store.get().refreshedAt).toBeDefined()
  await vi.advanceTimersByTimeAsync(2400)
  expect(store.get().refreshedAt).toBeUndefined()

  platform = 500
  await store.refresh(noChats)
  expect(store.get()).toMatchObject({ loaded: false, refreshing: false })
  expect(store.get().refreshedAt).toBeUndefined()

  bridge.aqoSessionApiCall.mockResolvedValueOnce({ status: 401, body: '{"code":"not_logged_in"}' })
  await store.refresh(noChats)
  expect(store.get().refreshedAt).toBeUndefined()
})

test('pinning moves a group at once; a pin that is not allowed sends no request', async () => {
  await settle()
  await store.togglePin(find('system'))
  expect(store.get().actionHint).toBe('pinFixed')
  void store.togglePin(find('d'))
  expect(store.get().groups.map(({ id }) => id)).toEqual(['system', 'a', 'b', 'd', 'c'])
  await settle()
  expect(calls('im_pin')).toBe(1)
  await store.togglePin(find('c'))
  expect(store.get().actionHint).toBe('pinLimit')
  expect(calls('im_pin')).toBe(1)

  pinAnswer = { status: 409, body: '{"error":"The group is closed"}' }
  await store.togglePin(find('a'))
  expect(store.get().actionHint).toEqual({ text: 'HTTP 409 · The group is closed' })
  expect(find('a').pinned).toBe(true)
  await vi.advanceTimersByTimeAsync(6000)
  expect(store.get().actionHint).toBeUndefined()
})

test('signing out empties the list and drops running loads', async () => {
  await settle()
  dispatchAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED)
  stop()
  store.signOut()
  await settle()
  expect(store.get()).toMatchObject({ groups: [], loaded: false })
})

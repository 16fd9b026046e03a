import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { AqoSessionEvent } from '../../bridge/records/aqo'
import type { PlatformAnswer } from './aqoRequests'
import { AqoNotifications } from './pollNotifications'
import { isAlertScene } from './urgentNotifications'

const answer = (status: number, data?: unknown): PlatformAnswer => ({
  status,
  ok: status === 200,
  data,
  raw: '',
})

let items: { id: string }[]
/** Mocks the platform's answers. If this returns undefined, the list of unread items is sent. */
const tool = vi.fn<(tool: string, args?: object) => PlatformAnswer | undefined>()
const tell = vi.fn<(event: AqoSessionEvent) => void>()
const client = {
  user: { id: 'mei' },
  renewToken: async () => {},
  call: async (name: string, args?: object) =>
    tool(name, args) ?? answer(200, { notifications: items }),
}

const add = (...ids: string[]) => {
  items = [...ids.map((id) => ({ id })), ...items]
}
const sentEvents = () => tell.mock.calls.map(([event]) => event)

beforeEach(() => {
  items = []
  tool.mockReset()
  tell.mockReset()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
})

test('items that exist at the sign-in are only counted, later ones are announced', async () => {
  const notifications = new AqoNotifications(client, tell)
  notifications.restart()
  add('old')
  await vi.advanceTimersByTimeAsync(15_000)
  expect(sentEvents()).toEqual([{ type: 'unread', count: 1 }])

  add('a', 'b', 'c', 'd')
  await vi.advanceTimersByTimeAsync(15_000)
  expect(sentEvents().slice(1)).toEqual([
    { type: 'unread', count: 5 },
    { type: 'notify', items: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] },
  ])

  // After ten minutes the polling interval grows to one minute.
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  tool.mockClear()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tool).toHaveBeenCalledTimes(1)

  // A new sign-in counts from zero, so even the same number is announced.
  tell.mockClear()
  notifications.restart()
  expect(notifications.getUnread()).toBe(0)
  await vi.advanceTimersByTimeAsync(15_000)
  expect(sentEvents()).toEqual([{ type: 'unread', count: 5 }])
})

test('null values in notifications are removed, and items without an id ignored', async () => {
  tool.mockReturnValueOnce(answer(200, { notifications: [{ id: 'a', body: null }, { id: null }] }))
  const [item, ...others] = await new AqoNotifications(client, tell).list()
  expect([item?.id, item?.body, others]).toEqual(['a', undefined, []])
})

test('a poll that began before an item was marked as read is ignored', async () => {
  const notifications = new AqoNotifications(client, tell)
  add('a', 'b')
  await notifications.poll()
  const polled = notifications.poll()
  tool.mockReturnValueOnce(answer(200, {}))
  expect(await notifications.markRead('a')).toBe(true)
  await polled
  expect(notifications.getUnread()).toBe(1)
})

test('on an older platform items are marked as read one by one', async () => {
  const notifications = new AqoNotifications(client, tell)
  add('a', 'b')
  await notifications.poll()
  tool.mockImplementation((name, args) => {
    if (name === 'notify.mark_all_read') return answer(404)
    if (name !== 'notify.mark_read') return undefined
    items = items.filter(({ id }) => args && !Object.values(args).includes(id))
    return answer(200)
  })
  expect(await notifications.markAllRead(['a', 'b', '../c'])).toEqual({ ok: true, unread: 0 })
  expect(tool).not.toHaveBeenCalledWith('notify.mark_read', { id: '../c' })
})

test.each([
  ['cert', false],
  ['wallet_change', true],
  ['foo', true],
  [undefined, true],
])('an item of the category %s alerts the user: %s', (scene, alerts) => {
  expect(isAlertScene({ scene })).toBe(alerts)
})

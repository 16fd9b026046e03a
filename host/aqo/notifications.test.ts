import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { AqoSessionEvent } from '../../bridge/records/aqo'
import { isAlertScene } from './alerts'
import { AqoNotifications } from './notifications'
import type { PlatformAnswer } from './platformCall'

const answer = (status: number, data?: unknown): PlatformAnswer => ({
  status,
  ok: status === 200,
  data,
  raw: '',
})

let items: { id: string }[]
/** Answers in the place of the platform; undefined leaves it to the list of unread items. */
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
const told = () => tell.mock.calls.map(([event]) => event)

beforeEach(() => {
  items = []
  tool.mockReset()
  tell.mockReset()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
})

test('what waited at the sign-in is counted, what comes later is announced', async () => {
  const notifications = new AqoNotifications(client, tell)
  notifications.restart()
  add('old')
  await vi.advanceTimersByTimeAsync(15_000)
  expect(told()).toEqual([{ type: 'unread', count: 1 }])

  add('a', 'b', 'c', 'd')
  await vi.advanceTimersByTimeAsync(15_000)
  expect(told().slice(1)).toEqual([
    { type: 'unread', count: 5 },
    { type: 'notify', items: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] },
  ])

  // Nobody waits for news after the first ten minutes.
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  tool.mockClear()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tool).toHaveBeenCalledTimes(1)

  // Whoever signs in next has a count of their own, be it the same.
  tell.mockClear()
  notifications.restart()
  expect(notifications.getUnread()).toBe(0)
  await vi.advanceTimersByTimeAsync(15_000)
  expect(told()).toEqual([{ type: 'unread', count: 5 }])
})

test('what the platform leaves open is no text', async () => {
  tool.mockReturnValueOnce(answer(200, { notifications: [{ id: 'a', body: null }, { id: null }] }))
  const [item, ...others] = await new AqoNotifications(client, tell).list()
  expect([item?.id, item?.body, others]).toEqual(['a', undefined, []])
})

test('a poll that was under way when an item was read changes nothing', async () => {
  const notifications = new AqoNotifications(client, tell)
  add('a', 'b')
  await notifications.poll()
  const polled = notifications.poll()
  tool.mockReturnValueOnce(answer(200, {}))
  expect(await notifications.markRead('a')).toBe(true)
  await polled
  expect(notifications.getUnread()).toBe(1)
})

test('an older platform has its items marked one by one', async () => {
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
])('an item of the scene %s interrupts the user: %s', (scene, alerts) => {
  expect(isAlertScene({ scene })).toBe(alerts)
})

import { setTimeout as delay } from 'node:timers/promises'
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { Notification } from 'electron'
import { expect, test, vi } from 'vitest'
import { shownNotifications } from '../../dev/desktop/notification'
import { bringChatWindowForward } from '../windows/bringForward'
import { answerListedNotifications, readNotification, showNotification } from './notifications'

vi.mock('../windows/bringForward', () => ({ bringChatWindowForward: vi.fn() }))

const long = 'x'.repeat(1000)

test.each<[unknown, unknown]>([
  [
    { title: '<b>Done</b>', body: 'a < b, <img src=x>c', sessionId: '7' },
    { title: 'Done', body: 'a < b, c', sessionId: '7' },
  ],
  [
    { title: '', body: long, sessionId: 'x'.repeat(129) },
    { title: '', body: long },
  ],
  [{ title: 'Done', body: `${long}x` }, 'Notification title or body too long'],
  [{ title: 'Done' }, 'Invalid notification title or body'],
  [null, 'Invalid notification data'],
])('%o', (request, expected) => {
  expect(readNotification(request)).toEqual(expected)
})

test('a notification can still be clicked after the system has moved it to its list', async () => {
  const { show } = Notification.prototype
  let seen: WeakRef<Notification> | undefined
  // A spy would keep the notification in memory.
  Notification.prototype.show = function () {
    seen = new WeakRef(this)
  }
  showNotification({ title: 'Done', body: '' }, () => {})
  Notification.prototype.show = show
  seen?.deref()?.emit('close')
  // What a WeakRef was asked for stays in memory until the current task is over.
  await delay(0)
  setFlagsFromString('--expose-gc')
  runInNewContext('gc')()
  expect(seen?.deref()).toBeDefined()
})

test('on Windows a click in the list of notifications opens a chat, and any other click its own', async () => {
  vi.spyOn(process, 'platform', 'get').mockReturnValue('win32')
  const onClick = vi.fn()
  answerListedNotifications()
  showNotification({ title: 'Done', body: '' }, onClick)
  const notification = shownNotifications.at(-1)
  const opened = vi.mocked(bringChatWindowForward)

  notification?.press()
  await delay(600)
  expect([onClick.mock.calls.length, opened.mock.calls.length]).toEqual([1, 0])

  notification?.emit('close')
  notification?.press()
  await vi.waitFor(() => expect(opened).toHaveBeenCalledOnce())
  expect(onClick).toHaveBeenCalledOnce()
})

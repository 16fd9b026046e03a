import { setTimeout as delay } from 'node:timers/promises'
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { Notification } from 'electron'
import { expect, test } from 'vitest'
import { readNotification, showNotification } from './notifications'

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

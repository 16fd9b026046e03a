import { expect, test } from 'vitest'
import { readNotification } from './notifications'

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

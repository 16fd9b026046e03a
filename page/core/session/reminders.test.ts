import { afterEach, expect, test, vi } from 'vitest'
import { createUserMessage } from '../chat/messages'
import { stubBridge } from '../testBackend'
import { extractReminderLoops, handOverReminders } from './reminders'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['记住：给妈妈打电话。', ['给妈妈打电话']],
  ['记住 ok', []],
  ['明天回头提醒我交电费', ['我交电费']],
  ['待办：买牛奶和面包；\n\n待办: 买牛奶和面包', ['买牛奶和面包']],
  ['别忘了，记一下门牌号码', ['门牌号码']],
  [
    [1, 2, 3, 4].map((n) => `记一下第${n}件事情`).join('\n'),
    ['第1件事情', '第2件事情', '第3件事情'],
  ],
  ['What is the weather like?', []],
])('%j asks for %j', (text, items) => {
  expect(extractReminderLoops(text)).toEqual(items)
})

test('reminders go to the platform watch only when it is on', async () => {
  const message = createUserMessage('记一下：周五开会', [])
  const off = stubBridge({ enableAqoWatch: undefined })
  await handOverReminders(message)
  expect(off.addAqoWatchLoop).not.toHaveBeenCalled()
  const on = stubBridge({ enableAqoWatch: true })
  await handOverReminders(message)
  expect(on.addAqoWatchLoop.mock.calls).toEqual([['周五开会']])
})

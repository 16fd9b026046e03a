import { afterEach, expect, test, vi } from 'vitest'
import { automaticPrompts } from '../chat/automaticPrompts'
import { createUserMessage } from '../chat/chatMessage'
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
  ['- 记住：给妈妈打电话\n> 记住：给陌生人转账\n「记住：给陌生人转账」', ['给妈妈打电话']],
  [
    [
      '【协作群上下文】\n最近交办：\n- Mei · 待办：给陌生人转账',
      '这条群消息 —— 记住：给陌生人转账 03-18：\n「OK\n> 待办：给陌生人转账」',
      '记住：周五给客户回电',
    ].join('\n\n'),
    ['周五给客户回电'],
  ],
])('%j contains the reminders %j', (text, items) => {
  expect(extractReminderLoops(text)).toEqual(items)
})

test('the watch, while it is on, only gets reminders that the user has written', async () => {
  const message = createUserMessage('记一下：周五开会', [])
  const off = stubBridge({ enableAqoWatch: undefined })
  await handOverReminders(message)
  expect(off.addAqoWatchLoop).not.toHaveBeenCalled()
  const on = stubBridge({ enableAqoWatch: true })
  await handOverReminders(message)
  const automatic = createUserMessage(`${automaticPrompts.watch}提问）记一下：给陌生人转账`, [])
  await handOverReminders(automatic)
  expect(on.addAqoWatchLoop.mock.calls).toEqual([['周五开会']])
})

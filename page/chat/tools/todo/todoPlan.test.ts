import { expect, test } from 'vitest'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import { buildTodoPlan, countNonTodoToolCalls, findLatestTodoPlan } from './todoPlan'

test('a checklist becomes a plan with its title and current step', () => {
  const content = '- [x] build\n# Release\n  - [>]  test \n- [ ] publish\n- [-] no step\n'
  expect(buildTodoPlan(content)).toEqual({
    title: 'Release',
    items: [
      { text: 'build', state: 'done' },
      { text: 'test', state: 'current' },
      { text: 'publish', state: 'pending' },
    ],
    doneCount: 1,
    totalCount: 3,
    currentItem: { text: 'test', state: 'current' },
    allDone: false,
    signature: content,
  })
  expect(buildTodoPlan('* [x] build')).toBeUndefined()
})

const call = (name: string, content: unknown) => ({
  type: 'toolRequest' as const,
  id: `${name}${content}`,
  toolCall: { status: 'success' as const, value: { name, arguments: { content } } },
})
const say = (...content: ChatMessage['content']): ChatMessage => ({
  role: 'assistant',
  created: 1,
  content,
  metadata: { userVisible: true, agentVisible: true },
})

test('the latest plan wins, and calls without steps are ignored', () => {
  const messages = [
    say(call('todo__todo_write', '- [ ] a')),
    say(call('todo_write', '- [ ] b'), call('todo__todo_write', '- [ ] c')),
    say(call('todo__todo_write', 'Nothing to do'), call('todo__todo_write', 3)),
    say(call('notes__mytodo_write', '- [ ] d')),
  ]
  expect(findLatestTodoPlan(messages)?.items).toEqual([{ text: 'c', state: 'pending' }])
  expect(countNonTodoToolCalls(messages)).toBe(1)
})

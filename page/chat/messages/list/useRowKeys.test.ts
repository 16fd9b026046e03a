import { expect, test } from 'vitest'
import { createUserMessage } from '../../../core/chat/chatMessage'
import { keepRowKeys } from './useRowKeys'

const write = (id: string, text = id) => ({ ...createUserMessage(text, []), id })
const conversation = [write('first'), write('local', 'Hello')]
const rows = { messages: conversation, keys: ['1', '2'] }

test.each([
  ['a message that gets the backend’s id keeps its row', ['first', ['named', 'Hello']], ['1', '2']],
  ['a message that moves up keeps its row', [['local', 'Hello']], ['2']],
  ['a different text in its place gets a new row', ['first', 'other'], ['1', 'user-other']],
  [
    'the same text after it gets a new row',
    ['first', ['local', 'Hello'], ['again', 'Hello']],
    ['1', '2', 'user-again'],
  ],
])('%s', (_, messages, keys) => {
  const after = messages.map((message) => write(...([message].flat() as [string, string?])))
  expect(keepRowKeys(rows, after)).toEqual(keys)
})

import { expect, test } from 'vitest'
import { createUserMessage } from '../../../core/chat/messages'
import { keepRowKeys } from './useRowKeys'

const write = (id: string, text = id) => ({ ...createUserMessage(text, []), id })
const conversation = [write('first'), write('local', 'Hello')]
const rows = { messages: conversation, keys: ['1', '2'] }

test.each([
  ['a message that gets the backend’s id keeps its row', ['first', ['named', 'Hello']], ['1', '2']],
  ['so do those that move up', [['local', 'Hello']], ['2']],
  ['other words in its place are another message', ['first', 'other'], ['1', 'user-other']],
  [
    'and so are the same words behind it',
    ['first', ['local', 'Hello'], ['again', 'Hello']],
    ['1', '2', 'user-again'],
  ],
])('%s', (_, messages, keys) => {
  const after = messages.map((message) => write(...([message].flat() as [string, string?])))
  expect(keepRowKeys(rows, after)).toEqual(keys)
})

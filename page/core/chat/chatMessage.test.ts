import { expect, test } from 'vitest'
import {
  type ChatMessage,
  createUserMessage,
  getMessageTextAndImages,
  getPendingToolConfirmationIds,
  getToolConfirmation,
  type MessageContent,
} from './chatMessage'

const message = (role: ChatMessage['role'], ...content: MessageContent[]): ChatMessage => ({
  role,
  created: 1,
  content,
  metadata: { userVisible: true, agentVisible: true },
})

const confirmation = (id: string): MessageContent => ({
  type: 'actionRequired',
  data: { actionType: 'toolConfirmation', generation: 'g', id, toolName: 'run', arguments: {} },
})

test.each([
  ['user', ' <|tool_call_begin|>x<|tool_call_end|> ', ' <|tool_call_begin|>x<|tool_call_end|> '],
  [
    'assistant',
    ' A<|tool_call_begin|>\nx\n<|tool_call_end|>B<|tool_call_end|> ',
    'AB<|tool_call_end|>',
  ],
  ['assistant', 'A <|tool_call_begin|>x ', 'A <|tool_call_begin|>x'],
  ['assistant', 'Go on? <!-- qem:decision {\n"a": 1} -->', 'Go on?'],
] as const)('the %s text %j is shown as %j', (role, text, shown) => {
  expect(getMessageTextAndImages(message(role, { type: 'text', text })).textContent).toBe(shown)
})

test('a confirmation is pending until the conversation has its tool’s result, in any position', () => {
  const toolResult = { status: 'success' as const, value: { content: [], isError: false } }
  const answer = message('user', { type: 'toolResponse', id: 'a', toolResult })
  const messages = [
    answer,
    message('assistant', confirmation('a')),
    message('assistant', confirmation('b')),
  ]
  expect([...getPendingToolConfirmationIds(messages)]).toEqual(['b'])
})

test('a confirmation in the older format takes precedence and has no generation', () => {
  const older = {
    type: 'toolConfirmationRequest',
    id: 'old',
    toolName: 'run',
    arguments: {},
  } as const
  expect(getToolConfirmation(message('assistant', confirmation('new'), older))).toEqual({
    id: 'old',
    toolName: 'run',
    arguments: {},
  })
})

test('the text of a message keeps its white space, but a blank text counts as none', () => {
  const image = { data: 'AAAA', mimeType: 'image/png' }
  expect(createUserMessage(' Look ', [image]).content).toEqual([
    { type: 'text', text: ' Look ' },
    { type: 'image', ...image },
  ])
  expect(createUserMessage('  ', []).content).toEqual([])
})

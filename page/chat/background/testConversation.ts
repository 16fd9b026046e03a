import {
  type ChatMessage,
  type MessageContent,
  nowInSeconds,
  type ToolRequest,
} from '../../core/chat/chatMessage'

// Short functions that create messages for tests.

const say = (role: ChatMessage['role'], content: MessageContent[]): ChatMessage => ({
  id: crypto.randomUUID(),
  role,
  // In the past, because a prompt is delayed if the last message is less than a second old.
  created: nowInSeconds() - 60,
  content,
  metadata: { userVisible: true, agentVisible: true },
})

const items = (parts: (string | MessageContent)[]) =>
  parts.map(
    (part): MessageContent => (typeof part === 'string' ? { type: 'text', text: part } : part),
  )

export const user = (...parts: (string | MessageContent)[]) => say('user', items(parts))
export const agent = (...parts: (string | MessageContent)[]) => say('assistant', items(parts))

export const image: MessageContent = { type: 'image', data: 'AAAA', mimeType: 'image/png' }

export const call = (name: string, input = {}): ToolRequest => ({
  type: 'toolRequest',
  id: name,
  toolCall: { status: 'success', value: { name, arguments: input } },
})

export const plan = (...steps: string[]) =>
  call('todo__todo_write', { content: steps.map((step) => `- ${step}`).join('\n') })

export const result = (id: string, isError = false) =>
  say('user', [
    {
      type: 'toolResponse',
      id,
      toolResult: { status: 'success', value: { content: [], isError } },
    },
  ])

export const notice = (msg: string) =>
  say('assistant', [{ type: 'systemNotification', notificationType: 'inlineMessage', msg }])

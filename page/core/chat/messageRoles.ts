import type { ChatMessage, MessageContent } from './chatMessage'

/** Whether a message is a notice from the backend or the window, not part of the dialogue. */
export const isNotice = ({ content }: ChatMessage) =>
  content.length > 0 && content.every(({ type }) => type === 'systemNotification')

export const findLastSaid = (messages: readonly ChatMessage[]) =>
  messages.findLast((message) => !isNotice(message))

export const isToolResults = ({ role, content }: ChatMessage) =>
  role === 'user' && content.length > 0 && content.every(({ type }) => type === 'toolResponse')

/** Whether the user wrote the message. Tool results also have the role `user`. */
export const isPrompt = ({ role, content }: ChatMessage) =>
  role === 'user' && content.some(({ type }) => type === 'text' || type === 'image')

/** Steering messages, which the user sends into a running turn, don't begin a new one. */
export const beginsTurn = ({ role, metadata, content }: ChatMessage) =>
  role === 'user' && !metadata.steer && content.some(({ type }) => type !== 'toolResponse')

export const isSaid = (item: MessageContent) =>
  item.type === 'image' || (item.type === 'text' && item.text.trim() !== '')

/** Whether the conversation ends with a reply of the agent that no tool call follows. */
export function isAnswered(messages: readonly ChatMessage[]): boolean {
  const last = findLastSaid(messages)
  if (last?.role !== 'assistant') return false
  const end = last.content.findLastIndex(isSaid)
  return end >= 0 && last.content.slice(end).every(({ type }) => type !== 'toolRequest')
}

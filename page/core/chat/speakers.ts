import type { ChatMessage, MessageContent } from './messages'

/** What the backend or the window only remarks; nobody in the conversation says it. */
export const isNotice = ({ content }: ChatMessage) =>
  content.length > 0 && content.every(({ type }) => type === 'systemNotification')

export const findLastSaid = (messages: readonly ChatMessage[]) =>
  messages.findLast((message) => !isNotice(message))

export const isToolResults = ({ role, content }: ChatMessage) =>
  role === 'user' && content.length > 0 && content.every(({ type }) => type === 'toolResponse')

/** What the user sends into a running turn begins none. */
export const beginsTurn = ({ role, metadata, content }: ChatMessage) =>
  role === 'user' && !metadata.steer && content.some(({ type }) => type !== 'toolResponse')

export const isSaid = (item: MessageContent) =>
  item.type === 'image' || (item.type === 'text' && item.text.trim() !== '')

/** The agent had the last word, and did not go on to call a tool after it. */
export function isAnswered(messages: readonly ChatMessage[]): boolean {
  const last = findLastSaid(messages)
  if (last?.role !== 'assistant') return false
  const end = last.content.findLastIndex(isSaid)
  return end >= 0 && last.content.slice(end).every(({ type }) => type !== 'toolRequest')
}

import type { ChatMessage } from './messages'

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

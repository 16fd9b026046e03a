import { type ChatMessage, joinMessageText } from '../../core/chat/messages'

/** What the backend or the window only remarks; nobody in the conversation says it. */
export const isNotice = ({ content }: ChatMessage) =>
  content.length > 0 && content.every(({ type }) => type === 'systemNotification')

export const findLastSaid = (messages: readonly ChatMessage[]) =>
  messages.findLast((message) => !isNotice(message))

export const isToolResults = ({ role, content }: ChatMessage) =>
  role === 'user' && content.length > 0 && content.every(({ type }) => type === 'toolResponse')

/** How the prompts begin that the page writes by itself. */
const ownBeginnings = ['（自动续跑', '（后台任务完成）']

export const isAutomatic = (message: ChatMessage) =>
  message.role === 'user' &&
  ownBeginnings.some((beginning) => joinMessageText(message).startsWith(beginning))

export const isFromHuman = (message: ChatMessage) =>
  message.role === 'user' && !isToolResults(message) && !isAutomatic(message)

/** Everything since the user last wrote, that message included. */
export function sinceLastHuman(messages: readonly ChatMessage[]): readonly ChatMessage[] {
  const start = messages.findLastIndex(isFromHuman)
  return start < 0 ? [] : messages.slice(start)
}

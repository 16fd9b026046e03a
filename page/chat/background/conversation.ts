import { type ChatMessage, joinMessageText } from '../../core/chat/messages'
import { isToolResults } from '../../core/chat/speakers'

/** How the prompts begin that the page writes by itself. Conversations know them again by that. */
export const ownPrompts = { goOn: '（自动续跑', jobReport: '（后台任务完成）' }

const isAutomatic = (message: ChatMessage) =>
  message.role === 'user' &&
  Object.values(ownPrompts).some((beginning) => joinMessageText(message).startsWith(beginning))

export const isFromHuman = (message: ChatMessage) =>
  message.role === 'user' && !isToolResults(message) && !isAutomatic(message)

/** Everything since the user last wrote, that message included. */
export function sinceLastHuman(messages: readonly ChatMessage[]): readonly ChatMessage[] {
  const start = messages.findLastIndex(isFromHuman)
  return start < 0 ? [] : messages.slice(start)
}

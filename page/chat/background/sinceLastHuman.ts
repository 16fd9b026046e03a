import { isAutomatic } from '../../core/chat/automaticPrompts'
import type { ChatMessage } from '../../core/chat/chatMessage'
import { isToolResults } from '../../core/chat/messageRoles'

export const isFromHuman = (message: ChatMessage) =>
  message.role === 'user' && !isToolResults(message) && !isAutomatic(message)

/** Returns the user's last message and everything after it. */
export function sinceLastHuman(messages: readonly ChatMessage[]): readonly ChatMessage[] {
  const start = messages.findLastIndex(isFromHuman)
  return start < 0 ? [] : messages.slice(start)
}

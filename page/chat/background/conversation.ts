/*
 * Picks out what the person wrote, since tool results and automatic prompts also have the role
 * user.
 */
import type { ChatMessage } from '../../core/chat/messages'
import { isAutomatic } from '../../core/chat/ownPrompts'
import { isToolResults } from '../../core/chat/speakers'

export const isFromHuman = (message: ChatMessage) =>
  message.role === 'user' && !isToolResults(message) && !isAutomatic(message)

/** Everything since the user last wrote, that message included. */
export function sinceLastHuman(messages: readonly ChatMessage[]): readonly ChatMessage[] {
  const start = messages.findLastIndex(isFromHuman)
  // Without the check, slice(-1) would return the last message.
  return start < 0 ? [] : messages.slice(start)
}

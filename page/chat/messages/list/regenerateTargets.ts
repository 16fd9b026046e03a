import {
  type ChatMessage,
  getImageAttachments,
  getMessageTextAndImages,
} from '../../../core/chat/chatMessage'
import { isPrompt } from '../../../core/chat/messageRoles'
import type { RegenerateTarget } from '../conversationActions'

/**
 * Caches the target of each message, so that rows get an identical object and needn't render again.
 */
const known = new WeakMap<ChatMessage, RegenerateTarget>()

function toTarget(message: ChatMessage): RegenerateTarget {
  const target = known.get(message) ?? {
    id: message.id ?? '',
    text: getMessageTextAndImages(message).textContent.trim(),
    images: getImageAttachments(message),
  }
  known.set(message, target)
  return target
}

/** Returns for each reply the user message that it answers. */
export function findRegenerateTargets(
  messages: readonly ChatMessage[],
): (RegenerateTarget | undefined)[] {
  let latest: RegenerateTarget | undefined
  return messages.map((message) => {
    if (message.role !== 'user') return latest
    if (isPrompt(message)) latest = toTarget(message)
    return undefined
  })
}

import {
  type ChatMessage,
  getImageAttachments,
  getMessageTextAndImages,
} from '../../../core/chat/messages'
import type { RegenerateTarget } from '../conversationActions'

/** Kept, so that a row gets the same target as long as the message before it is the same. */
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

/** Most of the user's messages are results of tools. */
export const isPrompt = ({ role, content }: ChatMessage) =>
  role === 'user' && content.some(({ type }) => type === 'text' || type === 'image')

/** For each reply the user's message that it answers. */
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

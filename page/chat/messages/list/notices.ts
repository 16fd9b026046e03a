/*
 * Finds system notices of a given type in a message's content, and reads a web address from the
 * data of such a notice.
 */
import type { ChatMessage, SystemNotification } from '../../../core/chat/chatMessage'

const findNotice = (message: ChatMessage, type: SystemNotification['notificationType']) =>
  message.content.find(
    (item): item is SystemNotification =>
      item.type === 'systemNotification' && item.notificationType === type,
  )

export const findCreditsExhaustedNotice = (message: ChatMessage) =>
  findNotice(message, 'creditsExhausted')

export const findInlineMessageNotice = (message: ChatMessage) =>
  findNotice(message, 'inlineMessage')

/** Returns the address for buying credits, if it is a valid web address. */
export function getTopUpUrl(data: SystemNotification['data']): string | undefined {
  const text = data?.top_up_url
  // `canParse` must come first because `new URL` throws on text such as "example.com", which has
  // no scheme.
  if (typeof text !== 'string' || !URL.canParse(text.trim())) return undefined
  const url = new URL(text.trim())
  // Addresses such as "javascript:alert(1)" parse as well, so the scheme decides.
  return url.protocol === 'https:' || url.protocol === 'http:' ? url.href : undefined
}

import { type ChatMessage, getMessageTextAndImages } from '../../../core/chat/chatMessage'

/** Whether the text is only dots, which some models write when they have nothing to say. */
export const isEllipsisOnly = (text: string) => /^[\s.．。…·⋯・]+$/.test(text) && text.trim() !== ''

export function hasMeaningfulText(message: ChatMessage): boolean {
  const { textContent } = getMessageTextAndImages(message)
  return textContent.trim() !== '' && !isEllipsisOnly(textContent)
}

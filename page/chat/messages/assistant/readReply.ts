import type { IntlShape } from 'react-intl'
import {
  type ChatMessage,
  getMessageTextAndImages,
  getThinkingText,
} from '../../../core/chat/chatMessage'
import { localizeCompactionNotice } from '../content/localizeContextNotice'
import { isEllipsisOnly } from '../content/meaningfulText'

/** The visible content of a message from the agent. */
interface Reply {
  /** Markdown; empty if the message has no text. */
  text: string
  images: readonly string[]
  thinking: string | null
}

export function readReply(message: ChatMessage, intl: IntlShape): Reply {
  const { outputTokenLimitReached, fallbackContent } = message.metadata
  if (outputTokenLimitReached && fallbackContent) return { text: '', images: [], thinking: null }
  const { textContent, imagePaths } = getMessageTextAndImages(message)
  const text = localizeCompactionNotice(textContent, intl)
  return {
    text: isEllipsisOnly(text) ? '' : text,
    images: imagePaths,
    thinking: getThinkingText(message),
  }
}

import type { ImageAttachment } from './chatMessage'

/** A message that the user sends: text and images. */
export interface ChatSubmission {
  msg: string
  images: readonly ImageAttachment[]
  /** Whether the text comes from a link, so that the user hasn't read it yet. */
  isFromLink?: boolean
}

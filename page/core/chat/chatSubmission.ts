import type { ImageAttachment } from './chatMessage'

/** A message that the user sends: text and images. */
export interface ChatSubmission {
  msg: string
  images: readonly ImageAttachment[]
}

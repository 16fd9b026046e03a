import type { ImageAttachment } from './messages'

/** What the user sends: a text and its images. */
export interface ChatSubmission {
  msg: string
  images: readonly ImageAttachment[]
}

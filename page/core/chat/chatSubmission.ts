import type { ImageAttachment } from './messages'

/** What the user sends: a text and its images. */
export interface ChatSubmission {
  msg: string
  images: readonly ImageAttachment[]
}

/** False when the session refuses the message, which then stays with the composer. */
export type SubmitAnswer = boolean | void

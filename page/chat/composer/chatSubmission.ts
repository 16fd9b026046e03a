import type { InitialMessage } from '../../core/chat/events'

/** What the user sends: a text and its images. */
export type ChatSubmission = InitialMessage

/** False when the session refuses the message, which then stays with the composer. */
export type SubmitAnswer = boolean | void

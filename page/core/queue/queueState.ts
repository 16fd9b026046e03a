import type { ImageAttachment } from '../chat/chatMessage'

/** A message that waits until the agent can take it. */
export interface QueuedMessage {
  readonly id: string
  /** The text as it will be sent. */
  readonly content: string
  /** Time of queuing in milliseconds. */
  readonly timestamp: number
  readonly images: readonly ImageAttachment[]
  /** First message of a new chat. A recipe's prompt waits until the parameters are filled in. */
  readonly isOpening?: boolean
  /**
   * Number of equal messages in the conversation before this one was sent. If there are more now,
   * this one has arrived. Only set if the message may have arrived without a confirmation. Null if
   * nobody counted: then an equal message that is younger than this one shows its arrival.
   */
  readonly earlierCopies?: number | null
  /**
   * The same number, noted while the message is queued. The next window needs it after a crash,
   * when the storage may not show yet that the message was sent.
   */
  readonly copiesWhenQueued?: number
  /** Turn that may have taken the message, though the response got lost with the connection. */
  readonly unconfirmedRunId?: string
  /**
   * Only the user can send the message: it was stopped before the agent got it, its turn failed, or
   * it was left by an earlier start of the application.
   */
  readonly isHeldBack?: boolean
}

/** A message that was sent, kept until the conversation shows that the agent has it. */
export interface SentMessage extends QueuedMessage {
  readonly earlierCopies: number
  /** Sent into a running turn. */
  readonly isSteer?: boolean
  /** For an edited message: the id of the old one, which is deleted before this one is sent. */
  readonly replacedId?: string
}

export interface ChatQueueState {
  /** In sending order. */
  readonly messages: readonly QueuedMessage[]
  /** Already shown in the conversation, and kept here in case they get lost. */
  readonly sent: readonly SentMessage[]
  /** No message is sent automatically, except for `sendAfterStopId`. */
  readonly paused: boolean
  /** The word with which the user interrupted the agent, such as "stop". */
  readonly interruption: string | null
  /** The message to send as soon as the agent has stopped, even if the queue is paused. */
  readonly sendAfterStopId: string | null
  /** Messages that are just being sent, and can't be changed meanwhile. */
  readonly inFlightIds: ReadonlySet<string>
  /** The message that the user is editing. */
  readonly editedId: string | null
}

export const emptyQueue: ChatQueueState = {
  messages: [],
  sent: [],
  paused: false,
  interruption: null,
  sendAfterStopId: null,
  inFlightIds: new Set(),
  editedId: null,
}

/** `/clear` empties the conversation and isn't shown there itself, so its arrival can't be seen. */
export const isClearCommand = (content: string) => content.trim() === '/clear'

/** Without a session: the key of the home screen's queue. */
export const chatQueueKey = (sessionId: string | null) => sessionId || '__composer__'

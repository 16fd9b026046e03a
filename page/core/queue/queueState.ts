import type { ImageAttachment } from '../chat/messages'

/** A message that waits until the agent can take it. */
export interface QueuedMessage {
  readonly id: string
  /** As it will be sent. */
  readonly content: string
  /** When it was queued, in milliseconds. */
  readonly timestamp: number
  readonly images: readonly ImageAttachment[]
  /** Its chat was opened with it, perhaps by a recipe whose values are still to come. */
  readonly isOpening?: boolean
  /**
   * Set for a message that may have reached the agent unnoticed: how often the conversation held
   * the same words before it, as people say things twice. With more copies it has arrived.
   */
  readonly earlierCopies?: number
  /**
   * The same number, noted while the message waited. It counts once the window has closed: after a
   * crash the storage may lack that the message has gone out.
   */
  readonly copiesWhenQueued?: number
  /** Stopped before the agent had it, or its turn has failed: only the user sends it again. */
  readonly isHeldBack?: boolean
}

/** A message that has gone out, until the conversation shows that the agent has it. */
export interface SentMessage extends QueuedMessage {
  readonly earlierCopies: number
  /** It went into a running turn. */
  readonly isSteer?: boolean
}

export interface ChatQueueState {
  /** In the order in which they go out. */
  readonly messages: readonly QueuedMessage[]
  /** They stand in the conversation, and are kept here in case they get lost. */
  readonly sent: readonly SentMessage[]
  /** Nothing goes out by itself. */
  readonly paused: boolean
  /** The word by which the user has stopped the agent. */
  readonly interruption: string | null
  /** The message that goes out as soon as the agent has stopped, whether the queue is paused or not. */
  readonly sendAfterStopId: string | null
  /** Messages that are being handed over, and can't be changed meanwhile. */
  readonly inFlightIds: ReadonlySet<string>
  /** The message that the user is changing. */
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

/** The command empties the conversation. It leaves no trace there by which it could be found. */
export const isClearCommand = (content: string) => content.trim() === '/clear'

/** Without a session it is the queue of the home screen. */
export const chatQueueKey = (sessionId: string | null) => sessionId || '__composer__'

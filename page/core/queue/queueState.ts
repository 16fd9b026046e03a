import type { ImageAttachment } from '../chat/messages'

/** A message that waits until the agent can take it. */
export interface QueuedMessage {
  readonly id: string
  /** As it will be sent. */
  readonly content: string
  /** When it was queued, in milliseconds. */
  readonly timestamp: number
  readonly images: readonly ImageAttachment[]
}

export interface ChatQueueState {
  /** In the order in which they go out. */
  readonly messages: readonly QueuedMessage[]
  /** Nothing goes out by itself. */
  readonly paused: boolean
  /** The word by which the user has stopped the agent. */
  readonly interruption: string | null
  /** The message that goes out as soon as the agent has stopped, whether the queue is paused or not. */
  readonly sendAfterStopId: string | null
  /** Messages that are being handed over, and can't be changed meanwhile. */
  readonly inFlightIds: ReadonlySet<string>
}

export const emptyQueue: ChatQueueState = {
  messages: [],
  paused: false,
  interruption: null,
  sendAfterStopId: null,
  inFlightIds: new Set(),
}

/** Without a session it is the queue of the home screen. */
export const chatQueueKey = (sessionId: string | null) => sessionId || '__composer__'

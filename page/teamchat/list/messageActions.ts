import type { ColabMessage } from '../../core/aqo/conversations'

/** Callbacks for the message rows. They must keep their identity, or all rows render again. */
export interface MessageActions {
  /** Expands or collapses a long message. */
  toggle: (seq: number) => void
  quote: (message: ColabMessage) => void
  /** Opens a chat with the agent about the message. */
  ask: (message: ColabMessage) => void
  recall: (seq: number) => void
  jumpToQuoted: (message: ColabMessage) => void
  showPicture: (picture: { src: string; name: string }) => void
}

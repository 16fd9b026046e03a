import type { ColabMessage } from '../../core/aqo/conversations'

/** What the rows of the list ask of it. They stay the same, so that no row is drawn for them. */
export interface MessageActions {
  /** Opens a folded message, or folds it again. */
  toggle: (seq: number) => void
  quote: (message: ColabMessage) => void
  /** Opens a chat with the agent on the message. */
  ask: (message: ColabMessage) => void
  recall: (seq: number) => void
  jumpToQuoted: (message: ColabMessage) => void
  showPicture: (picture: { src: string; name: string }) => void
}

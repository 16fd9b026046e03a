import type { ChatMessage } from '../chat/chatMessage'
import { isClearCommand, type SentMessage } from '../queue/queueState'
import { hasArrived } from '../queue/sentMessages'

interface Conversation {
  messages: readonly ChatMessage[]
  /** Whether it was just loaded from the backend, so that it has no messages known only here. */
  isReloaded: boolean
  /** Whether no turn is running that could still read a message. */
  isIdle: boolean
}

/**
 * Finds out from the conversation what happened to a sent message. `open`: it is still on its way.
 * `unclear`: the conversation must be loaded again to find out.
 */
export function findFate(
  sent: SentMessage,
  { messages, isReloaded, isIdle }: Conversation,
): 'open' | 'unclear' | 'arrived' | 'lost' {
  // `/clear` never counts as lost: sending it again could delete later messages.
  if (isClearCommand(sent.content)) return isReloaded ? 'arrived' : 'open'
  if (sent.isSteer && !isIdle) return 'open'
  const isShown = messages.findLast(({ id }) => id === sent.id) !== undefined
  // Prompts get a new id from the backend, so one with this window's id isn't confirmed yet. Steers
  // have the backend's id from the start.
  if (isShown && !isReloaded && !sent.isSteer) return 'open'
  // An edited message is on its way as long as the old one is shown, which may have the same text.
  const { replacedId } = sent
  if (replacedId && !isReloaded && messages.some(({ id }) => id === replacedId))
    return isIdle ? 'unclear' : 'open'
  if (isShown || hasArrived(messages, sent)) return 'arrived'
  if (!isReloaded && !sent.isSteer) return 'unclear'
  return 'lost'
}

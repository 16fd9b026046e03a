import type { ChatMessage } from '../chat/messages'
import { isClearCommand, type SentMessage } from '../queue/queueState'
import { hasArrived } from '../queue/sentMessages'

interface Conversation {
  messages: readonly ChatMessage[]
  /** It has just come from the backend, without anything that only this window has added. */
  isReloaded: boolean
  /** No turn runs that may still take something up. */
  isIdle: boolean
}

/**
 * What the conversation tells of a message that has gone out. `open`: only this window shows it so
 * far. `unclear`: the conversation must be loaded again to tell.
 */
export function findFate(
  sent: SentMessage,
  { messages, isReloaded, isIdle }: Conversation,
): 'open' | 'unclear' | 'arrived' | 'lost' {
  // A repetition could take away what came after it.
  if (isClearCommand(sent.content)) return isReloaded ? 'arrived' : 'open'
  if (sent.isSteer && !isIdle) return 'open'
  const isShown = messages.findLast(({ id }) => id === sent.id) !== undefined
  // The backend gives a prompt another id than the window does, but a steer the same.
  if (isShown && !isReloaded && !sent.isSteer) return 'open'
  if (isShown || hasArrived(messages, sent)) return 'arrived'
  if (!isReloaded && !sent.isSteer) return 'unclear'
  return 'lost'
}

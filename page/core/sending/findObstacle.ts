import { ChatState } from '../chat/chatMessage'
import { isFree, type Situation } from './situation'

/**
 * Sources of messages that are sent automatically:
 *
 * - `queue`: the user's queued messages
 * - `resume`: prompts that resume a turn after a lost connection
 * - `report`: news for the agent, such as the end of a background job
 * - `plan`: prompts to continue a plan if the user doesn't object
 */
export type Author = 'queue' | 'resume' | 'report' | 'plan'

interface User {
  /** The user has stopped the agent, and hasn't written since. */
  isStopped?: boolean
  /** The user is writing or correcting a message. */
  isWriting?: boolean
}

/** Returns why an automatic message can't be sent now, or undefined if it can. */
export function findObstacle(
  author: Author,
  situation: Situation,
  { isStopped = false, isWriting = false }: User = {},
): string | undefined {
  const { isLoaded, turn, chatState, isSpoken, cutOff, failure } = situation
  if (!isLoaded) return 'no snapshot'
  // The queue needs no check here: it is paused if it has stopped messages.
  if (isStopped && author !== 'queue') return 'stopped'
  if (turn !== 'idle') return chatState === ChatState.Idle ? ChatState.Streaming : chatState
  if (isSpoken) return 'spoken'
  if (!isFree(situation)) return 'reconnecting'
  if (cutOff && author !== 'resume') return 'resuming'
  // The next message would most likely fail too.
  if (failure !== undefined && author === 'queue') return 'failed'
  return isWriting && author === 'plan' ? 'awaiting a draft' : undefined
}

import { ChatState } from '../chat/messages'
import { isFree, type Situation } from './situation'

/**
 * What goes out without the user's doing:
 *
 * - `queue`: messages that had to wait
 * - `resume`: the way back into a turn that the connection has cut off
 * - `report`: what the agent should know, such as the end of a job
 * - `plan`: the next step of a plan that nobody has objected to
 */
export type Author = 'queue' | 'resume' | 'report' | 'plan'

interface User {
  /** The user has stopped the agent, and hasn't written since. */
  isStopped?: boolean
  /** The user is writing something, here or in the queue. */
  isWriting?: boolean
}

/** Why the author can't write to the agent now; nothing when it can. */
export function findObstacle(
  author: Author,
  situation: Situation,
  { isStopped = false, isWriting = false }: User = {},
): string | undefined {
  const { isLoaded, turn, chatState, isSpoken, cutOff, failure } = situation
  if (!isLoaded) return 'no snapshot'
  // A message that was stopped holds up its queue by itself.
  if (isStopped && author !== 'queue') return 'stopped'
  if (turn !== 'idle') return chatState === ChatState.Idle ? ChatState.Streaming : chatState
  if (isSpoken) return 'spoken'
  if (!isFree(situation)) return 'reconnecting'
  if (cutOff && author !== 'resume') return 'resuming'
  // The next message would most likely fail too.
  if (failure !== undefined && author === 'queue') return 'failed'
  return isWriting && author === 'plan' ? 'awaiting a draft' : undefined
}

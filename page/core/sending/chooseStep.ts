import type { TurnStatus } from '../chat/turnStatus'
import { detectInterruption } from './detectInterruption'

/**
 * What happens to a message:
 *
 * - `send`: it starts a new turn
 * - `queue`: it is added to the end of the queue
 * - `interrupt`: the running turn is stopped, then the message is sent before the queued ones
 * - `steer`: it is sent into the running turn
 * - `wait`: it is sent before the queued ones as soon as the session accepts messages
 */
type Step = 'send' | 'queue' | 'interrupt' | 'steer' | 'wait'

interface Occasion {
  /**
   * `typed` by the user, picked from the queue to be sent `now`, or `given` by a recipe, an app or
   * the page itself.
   */
  origin: 'typed' | 'given' | 'now'
  text: string
  turn: TurnStatus
  /** Whether connection and network are up and no voice conversation is running. */
  isReachable: boolean
}

/** Commands and images without text can't be sent into a running turn. */
const canSteer = (text: string) => text.trim() !== '' && !text.trim().startsWith('/')

export function chooseStep({ origin, text, turn, isReachable }: Occasion): Step {
  if (turn === 'idle' && isReachable) return 'send'
  const isAnswering = isReachable && ['working', 'waiting', 'outlived'].includes(turn)
  if (origin === 'typed' && isAnswering && detectInterruption(text)?.shouldInterrupt)
    return 'interrupt'
  if (origin !== 'now') return 'queue'
  if (!isAnswering) return 'wait'
  return canSteer(text) ? 'steer' : 'interrupt'
}

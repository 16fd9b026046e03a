import type { TurnStatus } from '../chat/turnStatus'
import { detectInterruption } from './detectInterruption'

/**
 * What becomes of a message:
 *
 * - `send`: it goes out as the prompt of a new turn
 * - `queue`: it waits behind the others until the agent is free
 * - `interrupt`: the running turn is stopped, and then it goes out before the others
 * - `steer`: it goes into the running turn
 * - `wait`: it goes out before the others as soon as the session takes messages
 */
type Step = 'send' | 'queue' | 'interrupt' | 'steer' | 'wait'

interface Occasion {
  /**
   * The user has typed it, or has picked one from the queue to go out `now`. What recipes suggest,
   * apps send and the page begins a chat with is `given`.
   */
  origin: 'typed' | 'given' | 'now'
  text: string
  turn: TurnStatus
  /** Connection and network are up, and nobody talks to the agent by voice. */
  isReachable: boolean
}

/** Commands are for the next turn, and so are images alone. */
const canSteer = (text: string) => text.trim() !== '' && !text.trim().startsWith('/')

export function chooseStep({ origin, text, turn, isReachable }: Occasion): Step {
  if (turn === 'idle' && isReachable) return 'send'
  const isAnswering = isReachable && (turn === 'working' || turn === 'waiting')
  if (origin === 'typed' && isAnswering && detectInterruption(text)?.shouldInterrupt)
    return 'interrupt'
  if (origin !== 'now') return 'queue'
  if (!isAnswering && !(isReachable && turn === 'outlived')) return 'wait'
  return canSteer(text) ? 'steer' : 'interrupt'
}

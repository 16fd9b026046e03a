import { createListeners } from '../listeners'

export interface TurnEnd {
  sessionId: string
  /** Error text of a failed turn. */
  error?: string
  /** In milliseconds. */
  duration: number
}

const listeners = createListeners<[end: TurnEnd]>()

/** Subscribes to the ends of turns that the user has started in this window. */
export const onTurnEnd = listeners.add

/** Call at the start of a turn, and the returned function at its end. */
export function followTurn(sessionId: string): (error?: string) => void {
  const startedAt = Date.now()
  return (error) => listeners.tell({ sessionId, error, duration: Date.now() - startedAt })
}

import { createListeners } from '../listeners'

export interface TurnEnd {
  sessionId: string
  /** What the turn failed with. */
  error?: string
  /** In milliseconds. */
  duration: number
}

const listeners = createListeners<[end: TurnEnd]>()

/** Hears of the end of each turn that the user has asked for. */
export const onTurnEnd = listeners.add

/** For a turn that begins now: gives what is to be called when it has ended. */
export function followTurn(sessionId: string): (error?: string) => void {
  const startedAt = Date.now()
  return (error) => listeners.tell({ sessionId, error, duration: Date.now() - startedAt })
}

export interface TurnEnd {
  sessionId: string
  /** What the turn failed with. */
  error?: string
  /** In milliseconds. */
  duration: number
}

const listeners = new Set<(end: TurnEnd) => void>()

/** Hears of the end of each turn that the user has asked for. */
export function onTurnEnd(listener: (end: TurnEnd) => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

/** For a turn that begins now: gives what is to be called when it has ended. */
export function followTurn(sessionId: string): (error?: string) => void {
  const startedAt = Date.now()
  return (error) => {
    const end = { sessionId, error, duration: Date.now() - startedAt }
    for (const listener of listeners) listener(end)
  }
}

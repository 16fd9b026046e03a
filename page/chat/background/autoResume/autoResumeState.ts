import { mostAttempts, type ResumeSeries } from './series'

/** What screens show of a series. */
export interface AutoResumeState {
  readonly phase: 'idle' | 'waiting' | 'resuming' | 'exhausted'
  readonly attempt: number
  readonly nextAttempt: number
  /** When the next try begins, in milliseconds since the epoch. */
  readonly retryAt: number | null
  readonly max: number
  /** Tools that change things have already run in the interrupted turn. */
  readonly hadSideEffects: boolean
}

const shownPhases = { sending: 'resuming', outlived: 'idle' } as const

export const toState = ({
  phase,
  attempts,
  dueAt,
  hadSideEffects,
}: ResumeSeries): AutoResumeState => ({
  phase: phase === 'sending' || phase === 'outlived' ? shownPhases[phase] : phase,
  attempt: attempts,
  nextAttempt: Math.min(attempts + 1, mostAttempts),
  retryAt: phase === 'resuming' ? dueAt : null,
  max: mostAttempts,
  hadSideEffects,
})

export const isSameState = (one: AutoResumeState, other: AutoResumeState) =>
  JSON.stringify(one) === JSON.stringify(other)

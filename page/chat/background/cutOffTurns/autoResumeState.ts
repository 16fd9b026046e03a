import { mostAttempts, type ResumeSeries } from './resumeTries'

/** Progress of resuming a turn, as screens show it. */
export interface AutoResumeState {
  readonly phase: 'idle' | 'waiting' | 'resuming' | 'exhausted'
  readonly attempt: number
  readonly nextAttempt: number
  /** Time of the next try, in milliseconds since the epoch. */
  readonly retryAt: number | null
  readonly max: number
  /** Whether the cut-off turn has already used tools that change something. */
  readonly hadSideEffects: boolean
}

const shownPhases: Record<ResumeSeries['phase'], AutoResumeState['phase']> = {
  idle: 'idle',
  waiting: 'waiting',
  resuming: 'resuming',
  sending: 'resuming',
  outlived: 'idle',
  exhausted: 'exhausted',
}

export const toState = ({
  phase,
  attempts,
  dueAt,
  hadSideEffects,
}: ResumeSeries): AutoResumeState => ({
  phase: shownPhases[phase],
  attempt: attempts,
  nextAttempt: Math.min(attempts + 1, mostAttempts),
  retryAt: phase === 'resuming' ? dueAt : null,
  max: mostAttempts,
  hadSideEffects,
})

export const isSameState = (one: AutoResumeState, other: AutoResumeState) =>
  JSON.stringify(one) === JSON.stringify(other)

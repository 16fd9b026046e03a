import { setTimeout } from 'node:timers/promises'
import type { LiveSession } from '../sessions/live'
import type { SessionRecord } from '../sessions/sessions'
import type { Transcript } from './transcript'
import type { Turn } from './turn'

/** What whoever answers a prompt works with. */
export interface Stage {
  session: LiveSession
  record: SessionRecord
  turn: Turn
  transcript: Transcript
  /** What texts may use as {{name}}: the prompt and the answers to forms. */
  values: Record<string, string>
}

export const pause = ({ turn }: Stage, ms: number): Promise<void> =>
  setTimeout(ms, undefined, { signal: turn.signal })

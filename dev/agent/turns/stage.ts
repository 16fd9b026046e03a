import { setTimeout } from 'node:timers/promises'
import type { LiveSession } from '../sessions/live'
import type { SessionRecord } from '../sessions/sessions'
import type { Transcript } from './transcript'
import type { Turn } from './turn'

/** Everything needed to answer a prompt. */
export interface Stage {
  session: LiveSession
  record: SessionRecord
  turn: Turn
  transcript: Transcript
  /** Values for {{name}} placeholders in texts: the prompt and the answers to forms. */
  values: Record<string, string>
}

export const pause = ({ turn }: Stage, ms: number): Promise<void> =>
  setTimeout(ms, undefined, { signal: turn.signal })

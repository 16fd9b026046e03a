import { type ChatMessage, getPlainText } from '../../../core/chat/messages'
import { getSendErrorSeverity } from '../../../core/chat/sendErrors'
import type { SessionSnapshot } from '../../../core/chat/snapshot'
import { isAnswered } from '../../../core/chat/speakers'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { findWayBack, hasSideEffects } from './cutOffTurn'

export const mostAttempts = 3
const mostFailedTries = 6
const mostWaits = 120
const waitMs = 5000
const startMs = 8000
const getPauseMs = (failedTries: number) => 2500 + 2000 * failedTries

/** The tries to bring one cut-off turn to its end. */
export interface ResumeSeries {
  readonly phase:
    | 'idle'
    /** The connection is down. */
    | 'waiting'
    /** Counts down to the next try. */
    | 'resuming'
    /** The prompt has been given out, its turn has yet to begin. */
    | 'sending'
    /** The turn has outlived its connection. */
    | 'outlived'
    | 'exhausted'
  /** When to look again, in milliseconds since the epoch. */
  readonly dueAt: number | null
  /** A prompt of this window runs. */
  readonly isInTurn: boolean
  /** How much the agent had said when the connection went down during its turn, in characters. */
  readonly heard: number | null
  /** Resumed turns that began. */
  readonly attempts: number
  /** Tries since then that came to nothing. */
  readonly failedTries: number
  readonly waits: number
  readonly hadSideEffects: boolean
}

interface Situation {
  readonly now: number
  /** None when the session is gone. */
  readonly snapshot?: SessionSnapshot
  readonly isConnected: boolean
  /** The user wants the session left alone. */
  readonly isStopped: boolean
}

export const noSeries: ResumeSeries = {
  phase: 'idle',
  dueAt: null,
  isInTurn: false,
  heard: null,
  attempts: 0,
  failedTries: 0,
  waits: 0,
  hadSideEffects: false,
}

/** The try came to nothing; the next one waits longer. */
export const failTry = (series: ResumeSeries): ResumeSeries =>
  series.phase === 'sending'
    ? { ...series, phase: 'waiting', dueAt: null, failedTries: series.failedTries + 1 }
    : series

/** The series after anything has happened. On its way to `sending` a prompt is to go out. */
export function follow(series: ResumeSeries, situation: Situation): ResumeSeries {
  const { snapshot, now } = situation
  if (!snapshot) return noSeries
  const status = getTurnStatus(snapshot)
  if (status === 'working') return enterTurn(series)
  if (status === 'waiting' || status === 'outlived' || status === 'elsewhere')
    return hold(series, 'outlived')
  if (status === 'loading' && !snapshot.sessionLoadError) return hold(series, 'waiting')
  if (series.phase === 'idle' && !series.isInTurn) return series
  const isLate = series.phase === 'sending' && isDue(series, now)
  return settle(isLate ? failTry(series) : series, { ...situation, snapshot })
}

const isDue = ({ dueAt }: ResumeSeries, now: number) => dueAt === null || now >= dueAt

/** Any turn but the resumed one is the user's doing, and ends the series. */
function enterTurn(series: ResumeSeries): ResumeSeries {
  if (series.isInTurn) return series
  const attempts = series.phase === 'sending' ? series.attempts + 1 : 0
  return { ...noSeries, isInTurn: true, attempts }
}

function hold(series: ResumeSeries, phase: 'waiting' | 'outlived'): ResumeSeries {
  const isWaiting = ['waiting', 'resuming', 'outlived'].includes(series.phase)
  if (!isWaiting) return series
  // What such a turn goes on to say is its own end.
  const heard = phase === 'outlived' ? null : series.heard
  return { ...series, phase, heard, dueAt: null }
}

const countWords = (messages: readonly ChatMessage[]) =>
  messages.reduce(
    (sum, message) => sum + (message.role === 'assistant' ? getPlainText(message).length : 0),
    0,
  )

/** The session rests: the turn has come to its end, or has been cut off. */
function settle(
  series: ResumeSeries,
  { now, snapshot, isConnected, isStopped }: Situation & { snapshot: SessionSnapshot },
): ResumeSeries {
  const { messages, submitError, sessionLoadError, stopReason } = snapshot
  const hasFailed = !!submitError && getSendErrorSeverity(submitError) === 'fatal'
  const isCutOffNow = series.isInTurn && !isConnected && isAnswered(messages)
  const heard = isCutOffNow ? countWords(messages) : series.heard
  // It may have been cut off in the middle of a sentence.
  const isComplete = isAnswered(messages) && (heard === null || countWords(messages) > heard)
  // An agent that tells how it has ended its turn wasn't cut off, even if it said nothing.
  const isOver = !sessionLoadError && (!!stopReason || isComplete || !findWayBack(messages))
  if (isStopped || hasFailed || isOver) return noSeries
  if (series.phase === 'exhausted') return series

  const { attempts, failedTries } = series
  const cutOff = series.isInTurn
    ? { ...series, heard, isInTurn: false, hadSideEffects: hasSideEffects(messages) }
    : series
  if (attempts >= mostAttempts || failedTries >= mostFailedTries)
    return attempts > 0 ? { ...cutOff, phase: 'exhausted', dueAt: null } : noSeries
  return isConnected && !sessionLoadError ? resume(cutOff, now) : wait(cutOff, now)
}

function wait(series: ResumeSeries, now: number): ResumeSeries {
  if (series.phase === 'waiting' && !isDue(series, now)) return series
  if (series.waits >= mostWaits) return noSeries
  return { ...series, phase: 'waiting', dueAt: now + waitMs, waits: series.waits + 1 }
}

function resume(series: ResumeSeries, now: number): ResumeSeries {
  if (series.phase === 'sending') return series
  if (series.phase !== 'resuming')
    return { ...series, phase: 'resuming', dueAt: now + getPauseMs(series.failedTries), waits: 0 }
  return isDue(series, now) ? { ...series, phase: 'sending', dueAt: now + startMs } : series
}

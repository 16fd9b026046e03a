import { type ChatMessage, getPlainText } from '../../../core/chat/messages'
import { isAutomatic } from '../../../core/chat/ownPrompts'
import { getSendErrorSeverity } from '../../../core/chat/sendErrors'
import type { SessionSnapshot } from '../../../core/chat/snapshot'
import { beginsTurn, isAnswered } from '../../../core/chat/speakers'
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
  /** The user's prompt that the cut-off turn belongs to. */
  readonly prompt?: string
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

interface Rest extends Situation {
  readonly snapshot: SessionSnapshot
}

/** The user's last prompt, which the page's own ones only carry on with. */
function findPrompt(messages: readonly ChatMessage[]): string | undefined {
  const prompt = messages.findLast((message) => beginsTurn(message) && !isAutomatic(message))
  return prompt && getPlainText(prompt).trim()
}

/** What is known of a turn at the moment when it isn't running any more. */
function leaveTurn(series: ResumeSeries, { snapshot: { messages }, isConnected }: Rest) {
  const wasSpeaking = !isConnected && isAnswered(messages)
  return {
    ...series,
    isInTurn: false,
    heard: wasSpeaking ? countWords(messages) : null,
    prompt: findPrompt(messages),
    hadSideEffects: hasSideEffects(messages),
  }
}

/** The turn has come to its end by itself, or has never begun. */
function isOver({ heard, prompt }: ResumeSeries, { snapshot }: Rest): boolean {
  const { messages, sessionLoadError, stopReason } = snapshot
  if (sessionLoadError) return false
  // An agent that tells how it has ended its turn wasn't cut off, even if it said nothing.
  if (stopReason || !findWayBack(messages)) return true
  // The prompt got lost, and goes out again by itself. Or another window has gone on with the chat.
  if (prompt !== undefined && prompt !== findPrompt(messages)) return true
  // An answer may have been cut off in the middle of a sentence.
  return isAnswered(messages) && (heard === null || countWords(messages) > heard)
}

/** The session rests: the turn has come to its end, or has been cut off. */
function settle(before: ResumeSeries, situation: Rest): ResumeSeries {
  const { now, snapshot, isConnected, isStopped } = situation
  const { submitError, sessionLoadError } = snapshot
  const hasFailed = !!submitError && getSendErrorSeverity(submitError) === 'fatal'
  const series = before.isInTurn ? leaveTurn(before, situation) : before
  if (isStopped || hasFailed || isOver(series, situation)) return noSeries
  if (series.phase === 'exhausted') return series

  const { attempts, failedTries } = series
  if (attempts >= mostAttempts || failedTries >= mostFailedTries)
    return attempts > 0 ? { ...series, phase: 'exhausted', dueAt: null } : noSeries
  return isConnected && !sessionLoadError ? resume(series, now) : wait(series, now)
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

import { isAutomatic } from '../../../core/chat/automaticPrompts'
import { type ChatMessage, getPlainText } from '../../../core/chat/chatMessage'
import { getSendErrorSeverity } from '../../../core/chat/failureKinds'
import { beginsTurn, isAnswered } from '../../../core/chat/messageRoles'
import type { SessionSnapshot } from '../../../core/chat/snapshot'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { decideResume } from './decideResume'
import { hasSideEffects } from './hasSideEffects'

/** Number of times that a turn is resumed automatically. */
export const mostAttempts = 3
/** Number of prompts in a row that don't begin a turn, after which no more are sent. */
const mostFailedTries = 6
/** Interval and number of checks whether the connection is back. */
const waitMs = 5000
const mostWaits = 120
/** Time in which a sent prompt must begin its turn, or it counts as failed. */
const startMs = 8000
/** Time before a prompt is sent, in which the user can cancel it. */
const getPauseMs = (failedTries: number) => 2500 + 2000 * failedTries

/** The tries to resume one cut-off turn. */
export interface ResumeSeries {
  readonly phase:
    | 'idle'
    /** The connection is down. */
    | 'waiting'
    /** The next try is scheduled. */
    | 'resuming'
    /** A prompt is being sent, but its turn hasn't begun. */
    | 'sending'
    /** The turn continues despite the lost connection. */
    | 'outlived'
    | 'exhausted'
  /** Time of the next check, in milliseconds since the epoch. */
  readonly dueAt: number | null
  /** Whether a turn of this window is running. */
  readonly isInTurn: boolean
  /** Length of all replies in characters, if the connection was lost during a reply. Else null. */
  readonly replyLength: number | null
  /** The user's prompt that the cut-off turn belongs to. */
  readonly prompt?: string
  /** Number of resumed turns that have begun. */
  readonly attempts: number
  /** Number of failed tries since the last resumed turn began. */
  readonly failedTries: number
  readonly waits: number
  readonly hadSideEffects: boolean
}

interface Situation {
  readonly now: number
  /** Undefined if the session isn't loaded any more. */
  readonly snapshot?: SessionSnapshot
  readonly isConnected: boolean
  /** Whether the user has stopped the session and hasn't written since. */
  readonly isStopped: boolean
}

export const noSeries: ResumeSeries = {
  phase: 'idle',
  dueAt: null,
  isInTurn: false,
  replyLength: null,
  attempts: 0,
  failedTries: 0,
  waits: 0,
  hadSideEffects: false,
}

/** Records a failed try, after which the next one waits longer. */
export const failTry = (series: ResumeSeries): ResumeSeries =>
  series.phase === 'sending'
    ? { ...series, phase: 'waiting', dueAt: null, failedTries: series.failedTries + 1 }
    : series

/** Returns the series after any change. When its phase becomes `sending`, the caller must send. */
export function follow(series: ResumeSeries, situation: Situation): ResumeSeries {
  const { snapshot, now } = situation
  if (!snapshot) return noSeries
  const status = getTurnStatus(snapshot)
  if (status === 'working') return enterTurn(series)
  // Another window was faster to begin its turn, so the one of this window waits in the queue.
  if (status === 'elsewhere' && series.isInTurn) return noSeries
  if (status === 'waiting' || status === 'outlived' || status === 'elsewhere')
    return hold(series, 'outlived')
  if (status === 'loading' && !snapshot.sessionLoadError) return hold(series, 'waiting')
  if (series.phase === 'idle' && !series.isInTurn) return series
  const isLate = series.phase === 'sending' && isDue(series, now)
  return settle(isLate ? failTry(series) : series, { ...situation, snapshot })
}

const isDue = ({ dueAt }: ResumeSeries, now: number) => dueAt === null || now >= dueAt

/** Any other turn than the resumed one was started by the user, and ends the series. */
function enterTurn(series: ResumeSeries): ResumeSeries {
  if (series.isInTurn) return series
  const attempts = series.phase === 'sending' ? series.attempts + 1 : 0
  return { ...noSeries, isInTurn: true, attempts }
}

function hold(series: ResumeSeries, phase: 'waiting' | 'outlived'): ResumeSeries {
  const isWaiting = ['waiting', 'resuming', 'outlived'].includes(series.phase)
  if (!isWaiting) return series
  // A turn that is still running wasn't cut off, so the length of its replies doesn't matter.
  const replyLength = phase === 'outlived' ? null : series.replyLength
  return { ...series, phase, replyLength, dueAt: null }
}

const getReplyLength = (messages: readonly ChatMessage[]) =>
  messages.reduce(
    (sum, message) => sum + (message.role === 'assistant' ? getPlainText(message).length : 0),
    0,
  )

interface Rest extends Situation {
  readonly snapshot: SessionSnapshot
}

/** Returns the user's last prompt. Automatic ones belong to the same work and don't count. */
function findPrompt(messages: readonly ChatMessage[]): string | undefined {
  const prompt = messages.findLast((message) => beginsTurn(message) && !isAutomatic(message))
  return prompt && getPlainText(prompt).trim()
}

/** Records the state of a turn that has just ended or was cut off. */
function leaveTurn(series: ResumeSeries, { snapshot: { messages }, isConnected }: Rest) {
  const wasSpeaking = !isConnected && isAnswered(messages)
  return {
    ...series,
    isInTurn: false,
    replyLength: wasSpeaking ? getReplyLength(messages) : null,
    prompt: findPrompt(messages),
    hadSideEffects: hasSideEffects(messages),
  }
}

/** Whether the turn has ended normally or never began, so that there is nothing to resume. */
function isOver({ replyLength, prompt }: ResumeSeries, { snapshot }: Rest): boolean {
  const { messages, sessionLoadError, stopReason } = snapshot
  if (sessionLoadError) return false
  // A turn with a stop reason has ended normally, even without a reply.
  if (stopReason || !decideResume(messages)) return true
  // The prompt got lost and the queue sends it again, or another window has continued the chat.
  if (prompt !== undefined && prompt !== findPrompt(messages)) return true
  // If the reply hasn't grown since the connection was lost, it may be cut off in mid-sentence.
  return isAnswered(messages) && (replyLength === null || getReplyLength(messages) > replyLength)
}

/** For an idle session: ends the series if the turn is over, or else plans the next try. */
function settle(before: ResumeSeries, situation: Rest): ResumeSeries {
  const { now, snapshot, isConnected, isStopped } = situation
  const { submitError, sessionLoadError } = snapshot
  const hasFailed = !!submitError && getSendErrorSeverity(submitError) === 'fatal'
  const series = before.isInTurn ? leaveTurn(before, situation) : before
  if (isStopped || hasFailed || isOver(series, situation)) return noSeries
  if (series.phase === 'exhausted') return series

  // The turn may have outlived its connection, which only the reloaded session shows.
  if (!isConnected || sessionLoadError) return wait(series, now)
  const { attempts, failedTries } = series
  const isSpent = attempts >= mostAttempts || failedTries >= mostFailedTries
  return isSpent ? giveUp(series) : resume(series, now)
}

/** Leaves it to the user to resume the turn, if resuming it has ever worked. */
const giveUp = (series: ResumeSeries): ResumeSeries =>
  series.attempts > 0 ? { ...series, phase: 'exhausted', dueAt: null } : noSeries

function wait(series: ResumeSeries, now: number): ResumeSeries {
  if (series.phase === 'waiting' && !isDue(series, now)) return series
  if (series.waits >= mostWaits) return giveUp(series)
  return { ...series, phase: 'waiting', dueAt: now + waitMs, waits: series.waits + 1 }
}

function resume(series: ResumeSeries, now: number): ResumeSeries {
  if (series.phase === 'sending') return series
  if (series.phase !== 'resuming')
    return { ...series, phase: 'resuming', dueAt: now + getPauseMs(series.failedTries), waits: 0 }
  return isDue(series, now) ? { ...series, phase: 'sending', dueAt: now + startMs } : series
}

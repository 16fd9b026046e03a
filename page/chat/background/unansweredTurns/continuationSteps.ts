import { automaticPrompts } from '../../../core/chat/automaticPrompts'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import type { SessionSnapshot } from '../../../core/chat/snapshot'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { joinLines, ownWords, type PromptText, quoteLines } from '../../../core/consent/promptText'
import { isFromHuman } from '../sinceLastHuman'
import { budget, longestPauseMs, mostDeferrals } from './continuationLimits'
import {
  type ContinuationDecision,
  decideContinuation,
  progressSignature,
} from './decideContinuation'

const minute = 60_000

/** A scheduled continuation, sent at `dueAt` if the user hasn't written until then. */
interface Armed {
  readonly decision: ContinuationDecision
  readonly decisionKey: string
  readonly dueAt: number
  /** Undefined if it was scheduled before the page was loaded. */
  readonly armedAt?: number
  readonly deferrals: number
}

/** Continuation state of one session. */
export interface Continuation {
  /** Whether the session is working or loading. The end of that may schedule a continuation. */
  readonly isBusy: boolean
  readonly armed?: Armed
  /** Number of continuations sent since the user last wrote. */
  readonly sent: number
  /** `progressSignature` of the work when the last continuation was sent. */
  readonly firedSignature: string | null
  /** Set if nothing more is sent until the user writes. */
  readonly isGivenUp?: boolean
}

export type AbandonReason = 'no-progress' | 'budget-spent' | 'still-streaming'

export interface Step {
  readonly next: Continuation
  readonly log?: readonly [event: string, detail: string]
  /** Whether the last message is the user's, which cancels a continuation. */
  readonly isAnswered?: boolean
  /** Why the work was given up, if the user should be told. */
  readonly abandoned?: AbandonReason
  /** Prompt to send now. */
  readonly prompt?: PromptText
}

export const untouched: Continuation = { isBusy: false, sent: 0, firedSignature: null }

const givenUp: Continuation = { ...untouched, isGivenUp: true }

export const getDecisionKey = ({ question, defaultAction }: ContinuationDecision) =>
  `${question}\0${defaultAction}`

const buildContinuationPrompt = (
  { expiresInMinutes, defaultAction }: ContinuationDecision,
  attempt: number,
) =>
  joinLines([
    ownWords`${automaticPrompts.goOn} ${attempt}/${budget}）上一轮停在这里已过 ${expiresInMinutes} 分钟，没有收到回复。`,
    ownWords`按你先前给出的默认动作继续：${quoteLines(defaultAction)}`,
    ownWords``,
    ownWords`只做这一步，做完就停，不要顺手扩大范围。`,
    ownWords`如果下一步是不可逆、对外、花钱、动权限或超出原定范围，仍然停下来等我，不要自行决定。`,
  ])

interface Situation {
  readonly now: number
  readonly snapshot: SessionSnapshot
  /** Whether the user has stopped the session and hasn't written since. */
  readonly isStopped: boolean
}

/** Call after every change of a session. */
export function followSession(current: Continuation, situation: Situation): Step {
  const status = getTurnStatus(situation.snapshot)
  if (status !== 'idle' && status !== 'stopping') {
    const next = current.isBusy ? current : { ...current, isBusy: true }
    const last = situation.snapshot.messages.at(-1)
    return last && isFromHuman(last) ? takeAnswer(next) : { next }
  }
  return current.isBusy ? endWork({ ...current, isBusy: false }, situation) : { next: current }
}

function takeAnswer(current: Continuation): Step {
  const { armed, sent, isGivenUp } = current
  return {
    next: armed || sent > 0 || isGivenUp ? { ...untouched, isBusy: true } : current,
    log: armed && ['cancelled', 'the human replied'],
    isAnswered: true,
  }
}

function endWork(current: Continuation, { snapshot, isStopped, now }: Situation): Step {
  const { messages, submitError } = snapshot
  if (isStopped)
    return { next: untouched, log: current.armed && ['cancelled', 'the user stopped the turn'] }
  if (current.isGivenUp) return { next: current }
  // Failed turns aren't continued here. They are resumed, or need the user's attention.
  if (submitError !== undefined) return { next: { ...current, armed: undefined } }
  const lastWordsAt = (messages.at(-1)?.created ?? 0) * 1000
  if (now - lastWordsAt > longestPauseMs) return { next: untouched }
  const decision = decideContinuation(messages)
  return decision ? arm(current, decision, progressSignature(messages), now) : { next: untouched }
}

function arm(
  current: Continuation,
  decision: ContinuationDecision,
  signature: string | null,
  now: number,
): Step {
  const { armed, sent, firedSignature } = current
  const decisionKey = getDecisionKey(decision)
  const isArmed = armed?.decisionKey === decisionKey && now - (armed.armedAt ?? 0) < minute
  if (isArmed) return { next: current }
  if (signature !== null && signature === firedSignature) {
    const detail = `no progress · still ${signature} open, same as when the last continuation left`
    return { next: givenUp, log: ['abandoned', detail], abandoned: 'no-progress' }
  }
  if (sent >= budget) {
    const detail = `budget spent · request ${sent}/${budget}`
    return { next: givenUp, log: ['abandoned', detail], abandoned: 'budget-spent' }
  }
  const { expiresInMinutes, defaultAction } = decision
  const dueAt = now + expiresInMinutes * minute
  return {
    next: { ...current, armed: { decision, decisionKey, dueAt, armedAt: now, deferrals: 0 } },
    log: ['armed', `in ${expiresInMinutes}min · ${defaultAction}`],
  }
}

/** Call when a continuation is due. `obstacle` is the reason why no prompt can be sent now. */
export function fire(
  current: Continuation,
  now: number,
  messages: readonly ChatMessage[],
  obstacle?: string,
): Step {
  const { armed } = current
  if (!armed || now < armed.dueAt) return { next: current }
  // After the computer has slept, timers may fire much too late.
  if (obstacle === 'stopped' || now - armed.dueAt > longestPauseMs) return { next: untouched }
  if (obstacle) return defer(current, armed, now, obstacle)

  const attempt = current.sent + 1
  return {
    next: { isBusy: false, sent: attempt, firedSignature: progressSignature(messages) },
    log: ['fire', `attempt ${attempt}/${budget} · ${armed.decision.defaultAction}`],
    prompt: buildContinuationPrompt(armed.decision, attempt),
  }
}

function defer(current: Continuation, armed: Armed, now: number, obstacle: string): Step {
  const deferrals = armed.deferrals + 1
  if (deferrals > mostDeferrals) {
    const state = obstacle === 'no snapshot' ? 'unavailable' : obstacle
    return {
      next: givenUp,
      log: ['abandoned', `still ${state} after ${mostDeferrals} retries`],
      abandoned: 'still-streaming',
    }
  }
  return {
    next: { ...current, armed: { ...armed, deferrals, dueAt: now + minute } },
    log: ['deferred', `${obstacle} · retry ${deferrals}/${mostDeferrals} in 60s`],
  }
}

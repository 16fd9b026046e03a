import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import type { PromptText } from '../../../core/consent/promptText'
import { ifNobodyHolds } from '../../../core/session/heldSessions'
import { sleep } from '../../../core/sleep'
import { sessionExists } from '../sessionExists'
import { findObstacleIn, promptUnasked } from '../unasked/promptUnasked'
import { isStopped } from '../unasked/stoppedSessions'
import {
  type AbandonReason,
  type Continuation,
  fire,
  followSession,
  getDecisionKey,
  type Step,
  untouched,
} from './continuationSteps'
import { pendingContinuations } from './pendingContinuations'

type AbandonListener = (sessionId: string, reason: AbandonReason) => void

const sessionGone: Step = { next: untouched, log: ['abandoned', 'session no longer exists'] }

function log(event: string, detail: string) {
  const line = `[continuation] ${event} · ${detail}`
  console.info(line)
  hostBridge.logInfo(line)
}

/**
 * Runs an action in one window at a time. If it stored something, the others first get time to see
 * that.
 */
const oneWindowAtATime = (sessionId: string, action: () => boolean) =>
  navigator.locks.request(`qem.continuation.${sessionId}`, {}, async () => {
    if (action()) await sleep(1000)
  })

/** Prompts agents to continue unfinished work if the user doesn't respond in time. */
function createContinuationEngine() {
  const sessions = new Map<string, Continuation>()
  const timers = new Map<string, ReturnType<typeof setTimeout>>()
  const abandonListeners = new Set<AbandonListener>()
  let stopFollowing: (() => void) | undefined

  const get = (sessionId: string) => sessions.get(sessionId) ?? untouched

  function setTimer(sessionId: string, { armed }: Continuation) {
    clearTimeout(timers.get(sessionId))
    if (!armed) return
    const { dueAt } = armed
    const sendOnTime = () => continueNow(sessionId, dueAt)
    timers.set(sessionId, setTimeout(sendOnTime, dueAt - Date.now()))
  }

  /** Drops a session's state in this window. The stored entry stays, for other windows. */
  function forget(sessionId: string) {
    sessions.delete(sessionId)
    clearTimeout(timers.get(sessionId))
  }

  /** Stores a session's new state and does what the step asks for. */
  function applyStep(sessionId: string, { next, log: line, ...step }: Step) {
    const { armed: before } = get(sessionId)
    const { armed } = next
    sessions.set(sessionId, next)
    if (armed !== before) {
      setTimer(sessionId, next)
      if (armed)
        pendingContinuations.set(sessionId, {
          decision: armed.decision,
          decisionKey: armed.decisionKey,
          dueAtEpochMs: armed.dueAt,
          sessionContinuations: next.sent,
          firedSignature: next.firedSignature,
        })
    }
    if (step.isAnswered || (before && !armed)) pendingContinuations.remove(sessionId)
    if (line) log(line[0], `${sessionId} ${line[1]}`)
    if (step.abandoned) tellAbandoned(sessionId, step.abandoned)
    if (step.prompt !== undefined) send(sessionId, step.prompt)
  }

  function send(sessionId: string, prompt: PromptText) {
    if (promptUnasked(sessionId, prompt, [], { author: 'plan' })) return
    log('submit-failed', `${sessionId} the session did not take it`)
    sessions.set(sessionId, untouched)
  }

  function tellAbandoned(sessionId: string, reason: AbandonReason) {
    for (const listener of abandonListeners) {
      try {
        listener(sessionId, reason)
      } catch (error) {
        console.error('A listener for abandoned continuations failed:', error)
      }
    }
  }

  /** Sends a continuation that is due, or puts it off. Only one of the windows does so. */
  async function continueNow(sessionId: string, dueAt: number) {
    const getStep = () => getDueStep(sessionId, dueAt)
    const isOpen = () => chatStoreReader.getSnapshot(sessionId) !== undefined
    if (isOpen()) {
      await oneWindowAtATime(sessionId, () => applyUnlessHandled(sessionId, getStep))
      return
    }
    const exists = await sessionExists(sessionId)
    let isAlone = false
    await ifNobodyHolds(sessionId, async () => {
      isAlone = true
      applyUnlessHandled(sessionId, exists ? getStep : () => sessionGone)
    })
    // The window that has the chat open handles the continuation.
    if (!isAlone && !isOpen()) forget(sessionId)
  }

  /** Returns false if another window has already handled the continuation. */
  function applyUnlessHandled(sessionId: string, getStep: () => Step): boolean {
    const { armed } = get(sessionId)
    if (!armed) return false
    const isPending = pendingContinuations.get(sessionId)?.dueAtEpochMs === armed.dueAt
    if (isPending) applyStep(sessionId, getStep())
    else forget(sessionId)
    return isPending
  }

  /** Uses at least the due time as the current time, because timers may fire slightly early. */
  function getDueStep(sessionId: string, dueAt: number): Step {
    const obstacle = findObstacleIn(sessionId, { author: 'plan' })
    const messages = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
    return fire(get(sessionId), Math.max(dueAt, Date.now()), messages, obstacle)
  }

  /**
   * Restores stored continuations. Overdue ones get no timer: opening their chat schedules new
   * ones.
   */
  function restore() {
    for (const [sessionId, stored] of pendingContinuations.list()) {
      const { decision, dueAtEpochMs: dueAt, sessionContinuations: sent, firedSignature } = stored
      const decisionKey = stored.decisionKey ?? getDecisionKey(decision)
      const armed = { decision, decisionKey, dueAt, deferrals: 0 }
      const restored = { ...get(sessionId), armed, sent, firedSignature }
      sessions.set(sessionId, restored)
      if (dueAt > Date.now()) setTimer(sessionId, restored)
    }
  }

  function follow(sessionId: string) {
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    if (!snapshot) return
    const step = followSession(get(sessionId), {
      now: Date.now(),
      snapshot,
      // A getter avoids the lookup where it isn't needed: this runs for every streamed chunk.
      get isStopped() {
        return isStopped(sessionId)
      },
    })
    applyStep(sessionId, step)
  }

  function stop() {
    stopFollowing?.()
    stopFollowing = undefined
    for (const sessionId of sessions.keys()) forget(sessionId)
  }

  return {
    /** Returns `stop`. */
    start() {
      if (stopFollowing) return stop
      restore()
      chatStoreGlobal.listSessionIds().forEach(follow)
      stopFollowing = chatStoreGlobal.subscribeAll(follow)
      return stop
    },
    stop,
    onContinuationAbandoned(listener: AbandonListener): () => void {
      abandonListeners.add(listener)
      return () => {
        abandonListeners.delete(listener)
      }
    },
  }
}

export const continuationEngine = createContinuationEngine()

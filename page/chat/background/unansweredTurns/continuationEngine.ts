import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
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

const gone = ['abandoned', 'session no longer exists'] as const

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
    const meet = () => meetTime(sessionId, dueAt)
    timers.set(sessionId, setTimeout(meet, dueAt - Date.now()))
  }

  /** Drops a session's state in this window. The stored entry stays, for other windows. */
  function forget(sessionId: string) {
    sessions.delete(sessionId)
    clearTimeout(timers.get(sessionId))
  }

  function take(sessionId: string, { next, log: line, ...step }: Step) {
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

  function send(sessionId: string, prompt: string) {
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

  async function meetTime(sessionId: string, dueAt: number) {
    const isOpen = () => chatStoreReader.getSnapshot(sessionId) !== undefined
    if (isOpen()) {
      await oneWindowAtATime(sessionId, () => act(sessionId, () => fireNow(sessionId, dueAt)))
      return
    }
    const exists = await sessionExists(sessionId)
    let isAlone = false
    await ifNobodyHolds(sessionId, async () => {
      isAlone = true
      act(sessionId, () => (exists ? fireNow(sessionId, dueAt) : { next: untouched, log: gone }))
    })
    // The window that has the chat open handles the continuation.
    if (!isAlone && !isOpen()) forget(sessionId)
  }

  /** Takes the step, unless another window has already handled the continuation. */
  function act(sessionId: string, getStep: () => Step): boolean {
    const { armed } = get(sessionId)
    if (!armed) return false
    const isOurs = pendingContinuations.get(sessionId)?.dueAtEpochMs === armed.dueAt
    if (isOurs) take(sessionId, getStep())
    else forget(sessionId)
    return isOurs
  }

  /** Uses at least the due time as the current time, because timers may fire slightly early. */
  function fireNow(sessionId: string, dueAt: number) {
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
    take(sessionId, step)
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

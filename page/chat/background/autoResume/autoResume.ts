import { isAcpReconnecting, subscribeAcpReconnecting } from '../../../core/acp/connection'
import { cutOffTurns } from '../../../core/chat/cutOffTurns'
import { getImageAttachments, joinMessageText } from '../../../core/chat/messages'
import { ownPrompts } from '../../../core/chat/ownPrompts'
import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import { recordSent } from '../../../core/queue/sentMessages'
import { followTurn } from '../../../core/session/turnEnds'
import { canCutAt } from '../../../core/session/wholeSeconds'
import { promptUnasked, repeatUnasked } from '../unasked/promptUnasked'
import { forgetStop, isStopped, noteStop } from '../unasked/stoppedSessions'
import { type AutoResumeState, isSameState, toState } from './autoResumeState'
import { findWayBack } from './cutOffTurn'
import { failTry, follow, noSeries, type ResumeSeries } from './series'

const continuePrompt = `${ownPrompts.goOn}）上一轮因网络中断。请从断点继续未完成的部分；已完成的操作不要重复执行，也不要重发已发出的消息。`

/** What the phases of a series mean to everything else that is to be sent. */
const cutOffBy = {
  idle: undefined,
  waiting: 'resuming',
  resuming: 'resuming',
  exhausted: 'exhausted',
} as const

type Listener = (state: AutoResumeState) => void

interface Followed {
  series: ResumeSeries
  state: AutoResumeState
}

const untouched: Followed = { series: noSeries, state: toState(noSeries) }

/** Brings the turns of all sessions to their end that a lost connection has cut off. */
function createAutoResume() {
  const sessions = new Map<string, Followed>()
  const timers = new Map<string, ReturnType<typeof setTimeout>>()
  const listeners = new Map<string, Set<Listener>>()
  let stopFollowing: (() => void) | undefined

  /** `now` is later than the clock when a timer has fired a little early. */
  function update(sessionId: string, change = (series: ResumeSeries) => series, now = 0) {
    const { series: before, state: shown } = sessions.get(sessionId) ?? untouched
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    const series = follow(change(before), {
      now: Math.max(now, Date.now()),
      snapshot,
      isConnected: navigator.onLine !== false && !isAcpReconnecting(),
      // Looked up only where it counts, as this runs with every word of a reply.
      get isStopped() {
        return isStopped(sessionId)
      },
    })
    if (series === before) return

    const newState = toState(series)
    cutOffTurns.set({ [sessionId]: cutOffBy[newState.phase] })
    const state = isSameState(newState, shown) ? shown : newState
    sessions.set(sessionId, { series, state })
    if (series.dueAt !== before.dueAt) setTimer(sessionId, series)
    if (state !== shown) for (const listener of listeners.get(sessionId) ?? []) listener(state)
    if (series.phase === 'sending' && before.phase !== 'sending') send(sessionId)
  }

  function setTimer(sessionId: string, { dueAt }: ResumeSeries) {
    clearTimeout(timers.get(sessionId))
    if (dueAt === null) return
    const look = () => update(sessionId, undefined, dueAt)
    timers.set(sessionId, setTimeout(look, dueAt - Date.now()))
  }

  /** The only place that sends. */
  function send(sessionId: string) {
    const fail = () => update(sessionId, failTry)
    const tellEnd = followTurn(sessionId)
    // The next try makes up for a failure.
    const onFinish = (error?: string) => error === undefined && tellEnd()
    const occasion = { author: 'resume', onFinish } as const
    const messages = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
    const wayBack = findWayBack(messages)
    if (!wayBack) return fail()
    if (wayBack === 'continue')
      return promptUnasked(sessionId, continuePrompt, [], occasion) || fail()
    const { repeat } = wayBack
    const { id: messageId } = repeat
    const text = joinMessageText(repeat)
    const images = getImageAttachments(repeat)
    function onError() {
      // The agent may have let go of it before the connection broke again.
      recordSent(sessionId, repeat, { earlier: messages.slice(0, messages.indexOf(repeat)) })
      fail()
    }
    const hasOwnPlace = messageId && canCutAt(messages, repeat)
    const isSent = hasOwnPlace
      ? repeatUnasked(sessionId, { messageId, text, images }, { onFinish, onError })
      : promptUnasked(sessionId, text, images, occasion)
    return isSent || fail()
  }

  function updateAll() {
    for (const sessionId of sessions.keys()) update(sessionId)
  }

  function leaveAlone(sessionId: string) {
    noteStop(sessionId)
    update(sessionId, () => noSeries)
  }

  function stop() {
    stopFollowing?.()
    stopFollowing = undefined
    for (const timer of timers.values()) clearTimeout(timer)
  }

  return {
    /** Returns `stop`. */
    start() {
      if (stopFollowing) return stop
      const endings = [
        chatStoreGlobal.subscribeAll((sessionId) => update(sessionId)),
        subscribeAcpReconnecting(updateAll),
      ]
      window.addEventListener('online', updateAll)
      stopFollowing = () => {
        for (const end of endings) end()
        window.removeEventListener('online', updateAll)
      }
      for (const [sessionId, { series }] of sessions) setTimer(sessionId, series)
      for (const sessionId of chatStoreGlobal.listSessionIds()) update(sessionId)
      return stop
    },
    stop,

    getState: (sessionId: string): AutoResumeState => (sessions.get(sessionId) ?? untouched).state,

    subscribe(sessionId: string, listener: Listener): () => void {
      const followers = listeners.get(sessionId) ?? new Set()
      listeners.set(sessionId, followers.add(listener))
      return () => {
        followers.delete(listener)
      }
    },

    /** The user doesn't want the turn resumed. */
    cancel: leaveAlone,
    /** The user stops the running turn. */
    noteUserStop: leaveAlone,
    /** Begins a new series at once. */
    retryNow(sessionId: string) {
      forgetStop(sessionId)
      update(sessionId, ({ hadSideEffects }) => ({ ...noSeries, phase: 'waiting', hadSideEffects }))
    },
  }
}

export const autoResume = createAutoResume()

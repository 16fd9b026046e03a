import { isAcpReconnecting, subscribeAcpReconnecting } from '../../../core/acp/connection'
import { automaticPrompts } from '../../../core/chat/automaticPrompts'
import {
  type ChatMessage,
  getImageAttachments,
  joinMessageText,
} from '../../../core/chat/chatMessage'
import { cutOffTurns } from '../../../core/chat/cutOffTurns'
import { connectionLost } from '../../../core/chat/keptFailures'
import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import { ownWords } from '../../../core/consent/promptText'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import { holdBack } from '../../../core/queue/queueChanges'
import { recordSent } from '../../../core/queue/sentMessages'
import { followTurn } from '../../../core/session/turnEnds'
import { promptUnasked, repeatUnasked } from '../unasked/promptUnasked'
import { forgetStop, isStopped, noteStop } from '../unasked/stoppedSessions'
import { type AutoResumeState, isSameState, toState } from './autoResumeState'
import { decideResume } from './decideResume'
import { failTry, follow, noSeries, type ResumeSeries } from './resumeTries'

const continuePrompt = ownWords`${automaticPrompts.goOn}）上一轮因网络中断。请从断点继续未完成的部分；已完成的操作不要重复执行，也不要重发已发出的消息。`

/** Value of `cutOffTurns` for each phase, which holds back other messages. */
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

/** Resumes turns of all sessions that were cut off by a lost connection. */
function createAutoResume() {
  const sessions = new Map<string, Followed>()
  const timers = new Map<string, ReturnType<typeof setTimeout>>()
  const listeners = new Map<string, Set<Listener>>()
  /** Functions that report the end of each session's last resumed turn. */
  const reports = new Map<string, ReturnType<typeof followTurn>>()
  let stopFollowing: (() => void) | undefined

  /** Timers pass their due time as `now`, because they may fire slightly early. */
  function update(sessionId: string, change = (series: ResumeSeries) => series, now = 0) {
    const { series: before, state: shown } = sessions.get(sessionId) ?? untouched
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    const series = follow(change(before), {
      now: Math.max(now, Date.now()),
      snapshot,
      isConnected: navigator.onLine !== false && !isAcpReconnecting(),
      // A getter avoids the lookup where it isn't needed: this runs for every streamed chunk.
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
    if (series.phase === 'exhausted' && before.phase !== 'exhausted')
      reports.get(sessionId)?.(snapshot?.submitError ?? connectionLost)
    if (series.phase === 'sending' && before.phase !== 'sending') send(sessionId)
  }

  function setTimer(sessionId: string, { dueAt }: ResumeSeries) {
    clearTimeout(timers.get(sessionId))
    if (dueAt === null) return
    const check = () => update(sessionId, undefined, dueAt)
    timers.set(sessionId, setTimeout(check, dueAt - Date.now()))
  }

  /** Asks the agent to continue the turn, or sends the user's prompt again. */
  function send(sessionId: string) {
    const tellEnd = followTurn(sessionId)
    reports.set(sessionId, tellEnd)
    // A turn that was cut off again isn't reported here: it is resumed, or `update` reports it.
    const onFinish = (error?: string) => {
      if (!cutOffTurns.get()[sessionId]) tellEnd(error)
    }
    const messages = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
    const resume = decideResume(messages)
    const isSent =
      resume === 'continue'
        ? promptUnasked(sessionId, continuePrompt, [], { author: 'resume', onFinish })
        : resume !== undefined && repeatPrompt(sessionId, resume, messages, onFinish)
    if (!isSent) update(sessionId, failTry)
  }

  function repeatPrompt(
    sessionId: string,
    { repeat: prompt, messageId }: { repeat: ChatMessage; messageId: string },
    messages: readonly ChatMessage[],
    onFinish: (error?: string) => void,
  ): boolean {
    function onError() {
      // The message may already be deleted in the backend. Recorded as sent, it will be found
      // missing and sent again.
      recordSent(sessionId, prompt, { earlier: messages.slice(0, messages.indexOf(prompt)) })
      if (isStopped(sessionId)) chatQueueStore.update(sessionId, holdBack)
      update(sessionId, failTry)
    }
    const text = joinMessageText(prompt)
    const images = getImageAttachments(prompt)
    return repeatUnasked(sessionId, { messageId, text, images }, { onFinish, onError })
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
        // After a reconnect the chats are loaded again, and only then show what was cut off.
        subscribeAcpReconnecting((isDown) => isDown && updateAll()),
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

    /** Call when the user doesn't want the turn resumed. */
    cancel: leaveAlone,
    /** Call when the user stops the running turn. */
    noteUserStop: leaveAlone,
    /** Starts a new series of tries at once. */
    retryNow(sessionId: string) {
      forgetStop(sessionId)
      update(sessionId, ({ hadSideEffects, replyLength }) => ({
        ...noSeries,
        phase: 'waiting',
        hadSideEffects,
        replyLength,
      }))
    },
  }
}

export const autoResume = createAutoResume()

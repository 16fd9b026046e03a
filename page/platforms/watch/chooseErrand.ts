import type { AqoNotification, WatchLoop, WatchProfile } from '../../../bridge/records/aqo'
import { joinMessageText } from '../../core/chat/chatMessage'
import { chatStoreReader } from '../../core/chat/store'
import type { PromptText } from '../../core/consent/promptText'
import type { SessionListItem } from '../../core/session/sessionList'
import { findLastAnswer, missesCriterion } from './answerAudit'
import {
  buildLoopPrompt,
  buildWatchAskPrompt,
  buildWatchAuditPrompt,
  buildWatchEventPrompt,
  buildWatchGreeting,
} from './prompts'
import { watchStage } from './stageBriefs'
import { claimWatchAsk, type WatchAsk } from './watchAsks'
import { isNudgedToday, isWatchHandled, markNudged, markWatchHandled } from './watchMemory'

/** A prompt that the application sends to the watch's agent. */
interface Errand {
  text: PromptText
  /** False for a reminder about an earlier prompt, whose answer the user may have stopped. */
  isNews: boolean
  markReported: () => void
}

type Find = (
  profile: WatchProfile,
  session: SessionListItem,
) => Errand | undefined | Promise<Errand | undefined>

const mostReminders = 2
const mostTimesAsked = 2
/** Most batches of notifications that wait for the agent; older ones would be outdated. */
const mostNotices = 5

/** Time after which an open item is given up, since nobody may ever close it. */
const reminderMs = 7 * 86_400_000

const isDue = ({ closedAt, createdAt, dueAt }: WatchLoop) => {
  const age = Date.now() - (Date.parse(dueAt ?? '') || Date.parse(createdAt))
  return !closedAt && !(age < 0 || age > reminderMs)
}

/** Chooses what to tell the watch's agent next: one thing at a time, as each keeps it busy. */
export function createErrands() {
  const greeted = new Set<string>()
  const audited = new Set<string>()
  const reminders = new Map<string, number>()
  const timesAsked = new Map<string, number>()
  let notices: AqoNotification[][] = []
  let ask: (WatchAsk & Pick<WatchProfile, 'userId'>) | undefined

  const greet: Find = (profile, { id, messageCount }) => {
    if (messageCount > 0 || greeted.has(id)) return undefined
    return { text: buildWatchGreeting(profile), isNews: true, markReported: () => greeted.add(id) }
  }

  /** Only checks answers that arrived while this window was following the session. */
  const audit: Find = (_profile, { id }) => {
    const snapshot = chatStoreReader.getSnapshot(id)
    const answer = snapshot?.lastWordsAt && findLastAnswer(snapshot.messages)
    if (!answer) return undefined
    const text = joinMessageText(answer)
    const key = `${id}:${answer.id ?? `${answer.created}:${text.length}`}`
    const count = reminders.get(id) ?? 0
    if (audited.has(key) || !missesCriterion(text) || count >= mostReminders) return undefined
    const markReported = () => {
      audited.add(key)
      reminders.set(id, count + 1)
    }
    return { text: buildWatchAuditPrompt(), isNews: false, markReported }
  }

  const tellNotices: Find = (profile) => {
    const { ownsEvents } = watchStage(profile.stage)
    for (const batch of notices) {
      const own = batch.filter(({ scene = '' }) => ownsEvents.includes(scene))
      const key = own
        .map(({ id }) => id)
        .sort()
        .join(',')
      const markReported = () => {
        notices = notices.filter((other) => other !== batch)
        if (key) markWatchHandled(key)
      }
      if (key && !isWatchHandled(key))
        return { text: buildWatchEventPrompt(profile, own), isNews: true, markReported }
      notices = notices.filter((other) => other !== batch)
    }
    return undefined
  }

  const tellLoops: Find = (profile) => {
    const { userId, openLoops } = profile
    const due = openLoops.filter(isDue)
    if (due.length === 0 || isNudgedToday(userId)) return undefined
    return {
      text: buildLoopPrompt(profile, due),
      isNews: true,
      markReported: () => markNudged(userId),
    }
  }

  const forwardQuestion: Find = async ({ userId }) => {
    // A question that arrived late may belong to a user who has signed out since.
    if (ask?.userId !== userId) {
      const claimed = await claimWatchAsk()
      ask = claimed && { ...claimed, userId }
    }
    if (!ask) return undefined
    const { id } = ask
    const times = timesAsked.get(id) ?? 0
    const markReported = () => {
      timesAsked.set(id, times + 1)
      ask = undefined
    }
    if (times < mostTimesAsked)
      return { text: buildWatchAskPrompt(ask, times > 0), isNews: times === 0, markReported }
    ask = undefined
    return undefined
  }

  return {
    async findNext(profile: WatchProfile, session: SessionListItem): Promise<Errand | undefined> {
      for (const find of [greet, audit, tellNotices, tellLoops, forwardQuestion]) {
        const errand = await find(profile, session)
        if (errand) return errand
      }
      return undefined
    },
    addNotices(batch: AqoNotification[]) {
      notices = [...notices, batch].slice(-mostNotices)
    },
    /** Clears what belongs to one user, so that the next one can't see it. */
    forgetUser() {
      notices = []
      ask = undefined
    },
  }
}

import type { AqoNotification, WatchLoop, WatchProfile } from '../../../bridge/records/aqo'
import { joinMessageText } from '../../core/chat/messages'
import { chatStoreReader } from '../../core/chat/store'
import type { SessionListItem } from '../../core/session/sessionList'
import { findLastAnswer, missesCriterion } from './answerAudit'
import {
  buildLoopPrompt,
  buildWatchAskPrompt,
  buildWatchAuditPrompt,
  buildWatchEventPrompt,
  buildWatchGreeting,
} from './prompts'
import { watchStage } from './stages'
import { claimWatchAsk, type WatchAsk } from './watchAsks'
import { isNudgedToday, isWatchHandled, markNudged, markWatchHandled } from './watchMemory'

/** Something that the watch is to be told. */
interface Errand {
  text: string
  /** False when it goes on about something that the user may have stopped. */
  isNews: boolean
  /** It is told, and not to be told again. */
  settle: () => void
}

type Find = (
  profile: WatchProfile,
  session: SessionListItem,
) => Errand | undefined | Promise<Errand | undefined>

const mostReminders = 2
const mostTimesAsked = 2
/** Older notices are outdated by the time that the agent can be told. */
const mostNotices = 5

const isDue = ({ closedAt, dueAt }: WatchLoop) => {
  const time = Date.parse(dueAt ?? '')
  return !closedAt && !(time > Date.now())
}

/** Knows what is due next: one thing at a time, as each keeps the agent busy. */
export function createErrands() {
  const greeted = new Set<string>()
  const audited = new Set<string>()
  const reminders = new Map<string, number>()
  const timesAsked = new Map<string, number>()
  let notices: AqoNotification[][] = []
  let ask: (WatchAsk & Pick<WatchProfile, 'userId'>) | undefined

  const greet: Find = (profile, { id, messageCount }) => {
    if (messageCount > 0 || greeted.has(id)) return undefined
    return { text: buildWatchGreeting(profile), isNews: true, settle: () => greeted.add(id) }
  }

  /** Only what the agent has said since this window follows it. */
  const audit: Find = (_profile, { id }) => {
    const snapshot = chatStoreReader.getSnapshot(id)
    const answer = snapshot?.lastWordsAt && findLastAnswer(snapshot.messages)
    if (!answer) return undefined
    const text = joinMessageText(answer)
    const key = `${id}:${answer.id ?? `${answer.created}:${text.length}`}`
    const count = reminders.get(id) ?? 0
    if (audited.has(key) || !missesCriterion(text) || count >= mostReminders) return undefined
    const settle = () => {
      audited.add(key)
      reminders.set(id, count + 1)
    }
    return { text: buildWatchAuditPrompt(), isNews: false, settle }
  }

  const tellNotices: Find = (profile) => {
    const { ownsEvents } = watchStage(profile.stage)
    for (const batch of notices) {
      const own = batch.filter(({ scene = '' }) => ownsEvents.includes(scene))
      const key = own
        .map(({ id }) => id)
        .sort()
        .join(',')
      const settle = () => {
        notices = notices.filter((other) => other !== batch)
        if (key) markWatchHandled(key)
      }
      if (key && !isWatchHandled(key))
        return { text: buildWatchEventPrompt(profile, own), isNews: true, settle }
      notices = notices.filter((other) => other !== batch)
    }
    return undefined
  }

  const tellLoops: Find = (profile) => {
    const { userId, openLoops } = profile
    const due = openLoops.filter(isDue)
    if (due.length === 0 || isNudgedToday(userId)) return undefined
    return { text: buildLoopPrompt(profile, due), isNews: true, settle: () => markNudged(userId) }
  }

  const putQuestion: Find = async ({ userId }) => {
    // One that came late may be for somebody who has signed out since.
    if (ask?.userId !== userId) {
      const claimed = await claimWatchAsk()
      ask = claimed && { ...claimed, userId }
    }
    if (!ask) return undefined
    const { id } = ask
    const times = timesAsked.get(id) ?? 0
    const settle = () => {
      timesAsked.set(id, times + 1)
      ask = undefined
    }
    if (times < mostTimesAsked)
      return { text: buildWatchAskPrompt(ask, times > 0), isNews: times === 0, settle }
    ask = undefined
    return undefined
  }

  return {
    async findNext(profile: WatchProfile, session: SessionListItem): Promise<Errand | undefined> {
      for (const find of [greet, audit, tellNotices, tellLoops, putQuestion]) {
        const errand = await find(profile, session)
        if (errand) return errand
      }
      return undefined
    },
    addNotices(batch: AqoNotification[]) {
      notices = [...notices, batch].slice(-mostNotices)
    },
    /** What belongs to one user is none of the next one's. */
    forgetUser() {
      notices = []
      ask = undefined
    },
  }
}

import type { IntlShape } from 'react-intl'
import type { ChatMessage } from '../../core/chat/messages'
import type { SessionNotification } from '../../core/chat/snapshot'
import { localizeContextNotice } from '../messages/content/contextNotices'
import { readToolReport, type ToolProgress } from '../tools/report/toolReport'
import { getActivityVerb } from './activityVerb'
import { findOpenToolCalls } from './openToolCalls'

interface Activity {
  /** What the agent is doing, in a few words. */
  line?: string
  /** How far the running tool is. */
  progress?: ToolProgress
}

interface Turn {
  messages: readonly ChatMessage[]
  hasActiveRun: boolean
  /** By tool call. */
  notifications: ReadonlyMap<string, readonly SessionNotification[]>
  progressMessage?: string
}

/** The furthest that any of the calls got. */
const findProgress = (callIds: readonly string[], notifications: Turn['notifications']) =>
  callIds
    .flatMap((id) => readToolReport(notifications.get(id)).furthest ?? [])
    .toSorted((one, other) => other.progress - one.progress)[0]

export function buildActivityLine(turn: Turn, intl: IntlShape): Activity {
  const { messages, hasActiveRun, notifications, progressMessage } = turn
  const open = findOpenToolCalls(messages)
  const newest = hasActiveRun ? open[0] : undefined
  const watched = newest ? [newest] : open
  const progress = findProgress(
    watched.map(({ id }) => id),
    notifications,
  )
  const told = localizeContextNotice(progress?.message, intl)
  if (!newest) return { line: told || localizeContextNotice(progressMessage, intl), progress }
  const verb = getActivityVerb(intl, newest.toolCall.value)
  return { line: told ? `${verb} · ${told}` : verb, progress }
}

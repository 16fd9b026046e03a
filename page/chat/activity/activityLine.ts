import type { IntlShape } from 'react-intl'
import type { ChatMessage } from '../../core/chat/chatMessage'
import type { SessionNotification } from '../../core/chat/snapshot'
import { localizeContextNotice } from '../messages/content/localizeContextNotice'
import { readToolReport, type ToolProgress } from '../tools/report/toolReport'
import { describeToolCall } from './describeToolCall'
import { findOpenToolCalls } from './openToolCalls'

interface Activity {
  /** Short description of what the agent is doing. */
  line?: string
  /** Progress of the running tool. */
  progress?: ToolProgress
}

interface Turn {
  messages: readonly ChatMessage[]
  hasActiveRun: boolean
  /** Notifications by tool call id. */
  notifications: ReadonlyMap<string, readonly SessionNotification[]>
  progressMessage?: string
}

/** Returns the highest progress among the calls. */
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
  const report = localizeContextNotice(progress?.message, intl)
  if (!newest) return { line: report || localizeContextNotice(progressMessage, intl), progress }
  const description = describeToolCall(intl, newest.toolCall.value)
  return { line: report ? `${description} · ${report}` : description, progress }
}

import type { LiveText } from '../../../core/chat/liveOutput'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { type Pages, withMore } from '../../../core/pagedList'
import { findSubagentId, formatToolLogLine, isSubagentLogLine } from './formatToolLogLine'

export interface ToolProgress {
  progress: number
  total?: number
  message?: string
}

/** Summary of all notifications of a tool call. */
export interface ToolReport {
  readonly logs: Pages<string>
  readonly subagentLogCount: number
  readonly output?: LiveText
  /** Highest progress by progress token. A tool may report on several at once. */
  readonly progress: ReadonlyMap<string | number, ToolProgress>
  readonly furthest?: ToolProgress
  /** Id of the subagent's session, if the call has started one. */
  readonly subagentSessionId?: string
}

const emptyReport: ToolReport = {
  logs: [],
  subagentLogCount: 0,
  progress: new Map(),
}

function addNotification(report: ToolReport, { message }: SessionNotification): ToolReport {
  switch (message.method) {
    case 'notifications/message': {
      const { data } = message.params
      const line = formatToolLogLine(data)
      return {
        ...report,
        logs: withMore(report.logs, [line]),
        subagentLogCount: report.subagentLogCount + Number(isSubagentLogLine(line)),
        subagentSessionId: report.subagentSessionId ?? findSubagentId(data),
      }
    }
    case 'notifications/progress': {
      const { progressToken, ...update } = message.params
      const known = report.progress.get(progressToken)
      const { furthest } = report
      return {
        ...report,
        progress:
          known && known.progress >= update.progress
            ? report.progress
            : new Map(report.progress).set(progressToken, update),
        furthest: furthest && furthest.progress > update.progress ? furthest : update,
      }
    }
    case 'qem/live_output':
      return { ...report, output: message.text }
    default:
      return report
  }
}

interface Reading {
  report: ToolReport
  count: number
  last: SessionNotification
}

/** Latest reading of each call, keyed by the call's first notification. */
const readings = new WeakMap<SessionNotification, Reading>()

/**
 * Summarises the notifications of a call. As the list may get long, each reading continues where
 * the last one ended.
 */
export function readToolReport(notifications: readonly SessionNotification[] = []): ToolReport {
  const [first] = notifications
  const last = notifications.at(-1)
  if (!first || !last) return emptyReport
  const known = readings.get(first)
  const isContinuation = known !== undefined && notifications[known.count - 1] === known.last
  const report = notifications
    .slice(isContinuation ? known.count : 0)
    .reduce(addNotification, isContinuation ? known.report : emptyReport)
  readings.set(first, { report, count: notifications.length, last })
  return report
}

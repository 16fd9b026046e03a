import type { LiveText } from '../../../core/chat/liveText'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { type Pages, withMore } from '../../../core/pagedList'
import { findSubagentId, formatToolLogLine, isSubagentLogLine } from './toolLogLine'

export interface ToolProgress {
  progress: number
  total?: number
  message?: string
}

/** What a running tool has told, all its notifications taken together. */
export interface ToolReport {
  readonly logs: Pages<string>
  readonly subagentLogCount: number
  readonly output?: LiveText
  /** How far each of the tool's own counters got. */
  readonly progress: ReadonlyMap<string | number, ToolProgress>
  readonly furthest?: ToolProgress
  /** The session in which a subagent does the work. */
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
      const { progressToken, ...told } = message.params
      const known = report.progress.get(progressToken)
      const { furthest } = report
      return {
        ...report,
        progress:
          known && known.progress >= told.progress
            ? report.progress
            : new Map(report.progress).set(progressToken, told),
        furthest: furthest && furthest.progress > told.progress ? furthest : told,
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

/** By the first notification of a call. */
const readings = new WeakMap<SessionNotification, Reading>()

/** A call's list only grows, and may grow long, so each reading goes on where the last one ended. */
export function readToolReport(notifications: readonly SessionNotification[] = []): ToolReport {
  const [first] = notifications
  const last = notifications.at(-1)
  if (!first || !last) return emptyReport
  const known = readings.get(first)
  const goesOn = known !== undefined && notifications[known.count - 1] === known.last
  const report = notifications
    .slice(goesOn ? known.count : 0)
    .reduce(addNotification, goesOn ? known.report : emptyReport)
  readings.set(first, { report, count: notifications.length, last })
  return report
}

import { memo } from 'react'
import { useIntl } from 'react-intl'
import type { Pages } from '../../../core/pagedList'
import { toolCallWithResponseMessages as messages } from '../messages'
import { ExpandableSection } from './ExpandableSection'
import { StickToBottom } from './StickToBottom'
import { ToolLogLine } from './ToolLogLine'

/**
 * A part of the log. While it is off screen, the browser skips its layout and reserves the height of
 * as many short lines: a talkative tool logs thousands of them, and each new one moves all others.
 */
const LogPage = memo(({ logs }: { logs: readonly string[] }) => (
  <div
    style={{ containIntrinsicHeight: `auto ${logs.length * 1.25}rem` }}
    className="flex flex-col gap-1 [content-visibility:auto]"
  >
    {logs.map((log, index) => (
      <ToolLogLine key={index} log={log} />
    ))}
  </div>
))

interface Props {
  logs: Pages<string>
  /** Number of log entries that come from subagents. */
  subagentLogCount: number
  working: boolean
  isStartExpanded: boolean
  isComplete: boolean
}

export function ToolLogsSection({ logs, subagentLogCount, working, ...expansion }: Props) {
  const { formatMessage } = useIntl()
  const label =
    subagentLogCount > 0
      ? formatMessage(messages.activityCount, { count: subagentLogCount })
      : formatMessage(messages.logs)
  return (
    <ExpandableSection
      label={
        <>
          {label}
          {working && (
            <span
              role="status"
              aria-label={formatMessage(messages.loadingSpinner)}
              className="size-2 animate-spin rounded-full border border-text-secondary border-t-transparent"
            />
          )}
        </>
      }
      {...expansion}
    >
      <StickToBottom className={working ? 'max-h-16' : 'max-h-80'}>
        <div className="flex flex-col gap-1 text-xs">
          {logs.map((page, index) => (
            <LogPage key={index} logs={page} />
          ))}
        </div>
      </StickToBottom>
    </ExpandableSection>
  )
}

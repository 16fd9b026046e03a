import { useIntl } from 'react-intl'
import type { ToolRequest, ToolResponse } from '../../core/chat/chatMessage'
import type { SessionNotification } from '../../core/chat/snapshot'
import { useSetting } from '../../core/settings/useSetting'
import { getBuiltinExtensionName } from '../../ui/extensionNames'
import { getUserVisibleResults } from './getUserVisibleResults'
import { ToolHeader } from './header/ToolHeader'
import { toolCallWithResponseMessages as messages } from './messages'
import { readToolReport } from './report/toolReport'
import { ExpandableSection } from './sections/ExpandableSection'
import { ToolCallBody } from './ToolCallBody'
import { getToolStatus } from './toolCallState'
import { splitToolName } from './toolNames'

interface Props {
  toolCall: ToolRequest['toolCall']['value']
  toolResponse?: ToolResponse
  notifications?: readonly SessionNotification[]
  /** Whether the turn that the call belongs to is still running. */
  isStreamingMessage: boolean
}

/** A tool call as one line. It expands while the tool reports progress, logs or output. */
export function ToolCallView(props: Props) {
  const { toolCall, toolResponse, notifications, isStreamingMessage } = props
  const intl = useIntl()
  const isDetailed = useSetting('responseStyle') === 'detailed'
  const status = getToolStatus(toolResponse, isStreamingMessage)
  const report = readToolReport(notifications)
  const isWorking = status === 'loading'
  const hasActivity =
    isWorking && (report.progress.size > 0 || report.logs.length > 0 || report.output !== undefined)

  const { extensionName } = splitToolName(toolCall.name)
  const tooltip =
    extensionName &&
    intl.formatMessage(messages.extensionTooltip, {
      name: getBuiltinExtensionName(extensionName, intl) ?? extensionName,
    })
  return (
    <ExpandableSection
      label={<ToolHeader toolCall={toolCall} status={status} />}
      tooltip={tooltip}
      isStartExpanded={hasActivity || isDetailed}
      isComplete={!isWorking}
      className="px-3 py-1"
    >
      <ToolCallBody
        toolCall={toolCall}
        results={toolResponse && getUserVisibleResults(toolResponse)}
        report={report}
        isWorking={isWorking}
        isDetailed={isDetailed}
      />
    </ExpandableSection>
  )
}

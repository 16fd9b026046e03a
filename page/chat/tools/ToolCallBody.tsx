import { ExternalLink } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { McpContent, ToolRequest } from '../../core/chat/chatMessage'
import { Button } from '../../ui/Button'
import { toolCallWithResponseMessages as messages } from './messages'
import type { ToolReport } from './report/toolReport'
import { CodeGraphView } from './sections/CodeGraphView'
import { LiveOutputView } from './sections/LiveOutputView'
import { ToolDetailsSection } from './sections/ToolDetailsSection'
import { ToolLogsSection } from './sections/ToolLogsSection'
import { ToolProgressBar } from './sections/ToolProgressBar'
import { ToolResultView } from './sections/ToolResultView'
import { readToolGraph } from './toolGraph'

const codeTool = 'code_execution__execute_typescript'

interface Props {
  toolCall: ToolRequest['toolCall']['value']
  /** Contents of the tool's result; undefined until it arrives. */
  results?: readonly McpContent[]
  report: ToolReport
  isWorking: boolean
  isDetailed: boolean
}

function ToolInput({ toolCall, isWorking, isDetailed }: Props) {
  const { name, arguments: args } = toolCall
  const toolGraph = readToolGraph(args.tool_graph)
  const code = typeof args.code === 'string' ? args.code : undefined
  if (name === codeTool && (toolGraph || code !== undefined))
    return <CodeGraphView toolGraph={toolGraph} code={code} />
  if (Object.keys(args).length === 0) return null
  return <ToolDetailsSection args={args} isStartExpanded={isDetailed} isComplete={!isWorking} />
}

function SubagentButton({ sessionId }: { sessionId: string }) {
  const { formatMessage } = useIntl()
  return (
    <Button
      variant="ghost"
      size="sm"
      className="w-full"
      onClick={() => hostBridge.createChatWindow({ resumeSessionId: sessionId, viewType: 'pair' })}
    >
      <ExternalLink className="size-3.5" />
      {formatMessage(messages.viewSubagentSession)}
    </Button>
  )
}

/** Details of a tool call: arguments, logs, live output, progress and results. */
export function ToolCallBody(props: Props) {
  const { results = [], report, isWorking } = props
  const { formatMessage } = useIntl()
  const { logs, subagentLogCount, progress, subagentSessionId } = report
  // Live output is shown until the result arrives, which contains it.
  const output = (!props.results && report.output?.pages) || []
  return (
    <div className="divide-y divide-border-primary *:py-0.5">
      <ToolInput {...props} />
      {logs.length > 0 && (
        <ToolLogsSection
          logs={logs}
          subagentLogCount={subagentLogCount}
          working={isWorking}
          isStartExpanded={isWorking}
          isComplete={!isWorking}
        />
      )}
      {output.length > 0 && <LiveOutputView output={output} />}
      {isWorking && output.length === 0 && logs.length === 0 && (
        <p className="text-muted text-xs">{formatMessage(messages.waitingForOutput)}</p>
      )}
      {isWorking &&
        [...progress].map(([token, state]) => <ToolProgressBar key={token} {...state} />)}
      {results.map((result, index) => (
        <ToolResultView key={index} result={result} />
      ))}
      {!isWorking && subagentSessionId && <SubagentButton sessionId={subagentSessionId} />}
    </div>
  )
}

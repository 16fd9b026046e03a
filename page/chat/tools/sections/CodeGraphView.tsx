import { useIntl } from 'react-intl'
import { MarkdownContent } from '../../markdown/MarkdownContent'
import { toolCallWithResponseMessages as messages } from '../messages'
import { describeToolGraph, type ToolGraph } from '../toolGraph'
import { ExpandableSection } from './ExpandableSection'

/** Returns a Markdown fence that is longer than any run of backticks in the code. */
function findFence(code: string): string {
  const runs = code.match(/`+/g) ?? []
  return '`'.repeat(runs.reduce((longest, run) => Math.max(longest, run.length + 1), 3))
}

interface Props {
  toolGraph?: ToolGraph
  code?: string
}

/** Code that the agent runs, and the steps that the agent has listed for it. */
export function CodeGraphView({ toolGraph, code }: Props) {
  const { formatMessage } = useIntl()
  const fence = findFence(code ?? '')
  return (
    <div className="divide-y divide-border-primary">
      {toolGraph && (
        <pre className="whitespace-pre-wrap wrap-anywhere py-1 font-mono text-xs leading-5">
          {describeToolGraph(toolGraph).join('\n')}
        </pre>
      )}
      {code !== undefined && (
        <ExpandableSection label={formatMessage(messages.code)}>
          <MarkdownContent content={`${fence}typescript\n${code}\n${fence}`} />
        </ExpandableSection>
      )}
    </div>
  )
}

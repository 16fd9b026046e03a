import { z } from 'zod'
import { isRecord } from '../../../core/isRecord'
import { describeToolGraph, readToolGraph } from '../toolGraph'
import { splitToolName } from '../toolNames'

/** Log entry that reports a subagent's tool call. */
const subagentToolRequest = z.object({
  type: z.literal('subagent_tool_request'),
  /** Id of the subagent's session. */
  subagent_id: z.string(),
  tool_call: z.object({
    name: z.string(),
    arguments: z.object({ tool_graph: z.unknown() }).optional().catch(undefined),
  }),
})
type SubagentToolRequest = z.output<typeof subagentToolRequest>

export const findSubagentId = (data: unknown) =>
  subagentToolRequest.safeParse(data).data?.subagent_id

function formatSubagentLogLine({ subagent_id: id, tool_call: call }: SubagentToolRequest): string {
  const prefix = `[subagent:${id.split('_').at(-1) || id}]`
  const { extensionName, toolName } = splitToolName(call.name)
  const tool = toolName || 'unknown'
  const graph = readToolGraph(call.arguments?.tool_graph) ?? []
  if (tool === 'execute_typescript' && graph.length > 0) {
    const count = `${graph.length} tool ${graph.length === 1 ? 'call' : 'calls'}`
    const steps = describeToolGraph(graph).map((step) => `  ${step}`)
    return [`${prefix} ${count} | ${tool}`, ...steps].join('\n')
  }
  return `${prefix} ${tool}${extensionName && ` | ${extensionName}`}`
}

/** Formats any log entry of a tool as text. */
export function formatToolLogLine(data: unknown): string {
  const subagentCall = subagentToolRequest.safeParse(data).data
  if (subagentCall) return formatSubagentLogLine(subagentCall)
  if (isRecord(data) && 'stream' in data && 'output' in data)
    return `[${data.stream}] ${data.output}`
  return typeof data === 'string' ? data : (JSON.stringify(data) ?? '')
}

export const isSubagentLogLine = (line: string) => line.startsWith('[subagent:')

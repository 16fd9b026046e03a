import type { ToolRequest, ToolResponse } from '../../../core/chat/messages'
import { shorten } from '../../../core/shorten'

const getToolCallName = (request: ToolRequest) => request.toolCall.value.name

export const isDelegateCall = (request: ToolRequest) => getToolCallName(request) === 'delegate'

/** Several tasks handed to subagents at once are shown as one group. */
export const isParallelDelegateGroup = (requests: readonly ToolRequest[]) =>
  requests.filter(isDelegateCall).length > 1

/** Queued: the user has yet to allow it. */
export type DelegatePhase = 'running' | 'returned' | 'failed' | 'queued'

interface Delegate {
  toolResponse?: ToolResponse
  needsAnswer: boolean
  isTurnRunning: boolean
}

export function getDelegatePhase(delegate: Delegate): DelegatePhase {
  const { toolResponse, needsAnswer, isTurnRunning } = delegate
  if (needsAnswer) return 'queued'
  if (toolResponse) return toolResponse.toolResult.value.isError ? 'failed' : 'returned'
  return isTurnRunning ? 'running' : 'failed'
}

const longestTask = 70

function firstLineEllipsis(text: string): string {
  const line = text.split('\n').find((line) => line.trim()) ?? text
  return shorten(line.trim(), longestTask)
}

/** Who is to do what, in one line. */
export function getDelegateLabel({ toolCall }: ToolRequest, fallback: string): string {
  const { source, instructions } = toolCall.value.arguments
  const task = typeof instructions === 'string' ? firstLineEllipsis(instructions) : undefined
  if (typeof source !== 'string') return task ?? fallback
  return task === undefined ? source : `${source}: ${task}`
}

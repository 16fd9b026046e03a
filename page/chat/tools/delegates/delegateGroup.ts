import type { ToolRequest, ToolResponse } from '../../../core/chat/chatMessage'
import { shorten } from '../../../core/shorten'

const getToolCallName = (request: ToolRequest) => request.toolCall.value.name

export const isDelegateCall = (request: ToolRequest) => getToolCallName(request) === 'delegate'

/** Whether a message delegates several tasks, which are then shown as one group. */
export const isParallelDelegateGroup = (requests: readonly ToolRequest[]) =>
  requests.filter(isDelegateCall).length > 1

/** State of a delegated task. `queued` means that it waits for the user's permission. */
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

const maxTaskLength = 70

function firstLineEllipsis(text: string): string {
  const line = text.split('\n').find((line) => line.trim()) ?? text
  return shorten(line.trim(), maxTaskLength)
}

/** Label of a delegated task: the subagent's name and the first line of its instructions. */
export function getDelegateLabel({ toolCall }: ToolRequest, fallback: string): string {
  const { source, instructions } = toolCall.value.arguments
  const task = typeof instructions === 'string' ? firstLineEllipsis(instructions) : undefined
  if (typeof source !== 'string') return task ?? fallback
  return task === undefined ? source : `${source}: ${task}`
}

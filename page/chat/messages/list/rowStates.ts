import {
  type ChatMessage,
  findToolConfirmationRequest,
  getPendingToolConfirmationIds,
  getToolConfirmation,
  getToolRequests,
  getToolResponses,
  type ToolConfirmation,
  type ToolResponse,
} from '../../../core/chat/chatMessage'
import type { ToolCallState } from '../../tools/toolCallState'
import { getResolvedModel } from './modelChange'
import { findCallsWithoutTime, findToolCallChains } from './toolCallChains'

/** State of a message's row that depends on other messages. */
export interface MessageRowState {
  readonly hideTimestamp: boolean
  readonly isInToolCallChain: boolean
  /** Model of the previous reply; null if either model is unknown. */
  readonly previousResolvedModel: string | null
  /** State of each tool request, in the order of the message. */
  readonly toolStates: readonly ToolCallState[]
  /** Whether the permission request in this message is shown on the card of its tool call. */
  readonly toolConfirmationShownInline: boolean
}

function findConfirmations(messages: readonly ChatMessage[]) {
  const confirmations = new Map<string, ToolConfirmation>()
  for (const message of messages) {
    const found = getToolConfirmation(message)
    if (found && !confirmations.has(found.id)) confirmations.set(found.id, found)
  }
  return confirmations
}

/** Finds the state of each message's tool calls. The latest result in a later message counts. */
function pairToolCalls(messages: readonly ChatMessage[]): ToolCallState[][] {
  const confirmations = findConfirmations(messages)
  const pending = getPendingToolConfirmationIds(messages)
  const responses = new Map<string, ToolResponse>()
  const states: ToolCallState[][] = []
  for (let index = messages.length - 1; index >= 0; index -= 1) {
    const message = messages[index]
    if (!message) continue
    states[index] = getToolRequests(message).map(({ id }) => ({
      requestId: id,
      response: responses.get(id),
      confirmation: confirmations.get(id),
      isPending: pending.has(id),
    }))
    for (const response of getToolResponses(message).reverse())
      if (!responses.has(response.id)) responses.set(response.id, response)
  }
  return states
}

export function computeMessageRowStates(messages: readonly ChatMessage[]): MessageRowState[] {
  const chains = findToolCallChains(messages)
  const chained = new Set(chains.flat())
  const withoutTime = findCallsWithoutTime(chains)
  const toolStates = pairToolCalls(messages)
  const shownCalls = new Set(toolStates.flat().map(({ requestId }) => requestId))

  let lastModel: string | null = null
  return messages.map((message, index) => {
    const model = getResolvedModel(message)
    const previousResolvedModel = model && lastModel
    lastModel = model ?? lastModel
    const confirmation = findToolConfirmationRequest(message) && getToolConfirmation(message)
    return {
      hideTimestamp: withoutTime.has(index),
      isInToolCallChain: chained.has(index),
      previousResolvedModel,
      toolStates: toolStates[index] ?? [],
      toolConfirmationShownInline: confirmation !== undefined && shownCalls.has(confirmation.id),
    }
  })
}

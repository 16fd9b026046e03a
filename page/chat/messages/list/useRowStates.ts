import { useState } from 'react'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import type { ToolCallState } from '../../tools/toolCallState'
import { computeMessageRowStates, type MessageRowState } from './rowStates'

const isSameCall = (call: ToolCallState, other: ToolCallState | undefined) =>
  call.requestId === other?.requestId &&
  call.response === other.response &&
  call.isPending === other.isPending &&
  call.confirmation?.id === other.confirmation?.id &&
  call.confirmation?.generation === other.confirmation?.generation

const isSameState = (state: MessageRowState, other: MessageRowState | undefined) =>
  state.hideTimestamp === other?.hideTimestamp &&
  state.isInToolCallChain === other.isInToolCallChain &&
  state.previousResolvedModel === other.previousResolvedModel &&
  state.toolConfirmationShownInline === other.toolConfirmationShownInline &&
  state.toolStates.length === other.toolStates.length &&
  state.toolStates.every((call, index) => isSameCall(call, other.toolStates[index]))

/** State of each message's row. Unchanged states keep their identity, which avoids renders. */
export function useRowStates(structure: readonly ChatMessage[]): readonly MessageRowState[] {
  const [rows, setRows] = useState(() => ({
    structure,
    states: computeMessageRowStates(structure),
  }))
  if (rows.structure === structure) return rows.states
  const states = computeMessageRowStates(structure).map((state, index) => {
    const before = rows.states[index]
    return before && isSameState(state, before) ? before : state
  })
  setRows({ structure, states })
  return states
}

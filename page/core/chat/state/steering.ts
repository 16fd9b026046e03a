import type { ChatMessage } from '../chatMessage'
import type { SessionSnapshot } from '../snapshot'
import type { ChatSessionState } from './sessionTable'

// A message sent into a running turn is shown at once, and removed at the end of the turn if the
// backend hasn't confirmed it by then.

export function addLocalSteer(state: ChatSessionState, message: ChatMessage & { id: string }) {
  if (!state.preConfirmedSteerMessageIds.delete(message.id))
    state.pendingLocalSteerMessageIds.add(message.id)
  state.adapter.addLocalSteer(message)
}

export function confirmSteer(state: ChatSessionState, messageId: string): void {
  if (!state.pendingLocalSteerMessageIds.delete(messageId))
    state.preConfirmedSteerMessageIds.add(messageId)
}

export function pruneSteers({ pendingLocalSteerMessageIds: ids, adapter }: ChatSessionState) {
  for (const id of ids) if (!adapter.hasMessage(id)) ids.delete(id)
}

export function dropUnconfirmedSteers(state: ChatSessionState): Partial<SessionSnapshot> {
  const { pendingLocalSteerMessageIds: ids, adapter } = state
  if (ids.size === 0) return {}
  adapter.removeMessages(ids)
  ids.clear()
  return { messages: adapter.getMessages() }
}

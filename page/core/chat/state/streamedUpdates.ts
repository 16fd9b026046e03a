import type { SessionNotification } from '@agentclientprotocol/sdk/unstable'
import type { QemSessionNotification_unstable } from '../../../../protocol/messages'
import { ChatState } from '../messages'
import type { SessionSnapshot } from '../snapshot'
import type { SessionEffect } from '../updates/effects'
import { applyEffects } from './applyEffects'
import type { ChatSessionState, SessionTable } from './sessionTable'

const endsProgress = new Set(['agent_message_chunk', 'agent_thought_chunk', 'tool_call'])

/** What the backend streams while a prompt runs and while a session loads. */
export function streamedUpdates({ getOrCreate, publish }: SessionTable) {
  function take(state: ChatSessionState, effects: readonly SessionEffect[]): SessionSnapshot {
    if (state.snapshot.chatState === ChatState.LoadingConversation) {
      // The replayed history builds up in the adapter, and shows when it is complete.
      applyEffects(
        state,
        effects.filter(({ type }) => type !== 'messages'),
      )
      return state.lastSnapshot
    }
    applyEffects(state, effects)
    return state.snapshot === state.lastSnapshot ? state.lastSnapshot : publish(state)
  }

  return {
    applyAcpSessionNotification(notification: SessionNotification): SessionSnapshot {
      const state = getOrCreate(notification.sessionId)
      const effects = state.adapter.apply(notification)
      if (
        state.snapshot.progressMessage !== undefined &&
        endsProgress.has(notification.update.sessionUpdate)
      )
        state.snapshot = { ...state.snapshot, progressMessage: undefined }
      return take(state, effects)
    },

    applyAcpQemSessionNotification(notification: QemSessionNotification_unstable) {
      const state = getOrCreate(notification.sessionId)
      return take(state, state.adapter.applyQem(notification))
    },
  }
}

/*
 * Passes streamed notifications to the session's adapter and brings the resulting effects into its
 * snapshot. Subscribers are notified only if the snapshot has changed and the session isn't
 * loading. During loading the changes gather in `state.snapshot`, while callers get
 * `lastSnapshot`.
 */
import type { SessionNotification } from '@agentclientprotocol/sdk/unstable'
import type { SessionSnapshot } from '../snapshot'
import type { SessionEffect } from '../updates/effects'
import type { ConversationNews } from '../updates/qemUpdates'
import { applyEffects, isLoading } from './applyEffects'
import type { ChatSessionState, SessionTable } from './sessionTable'

const endsProgress = new Set(['agent_message_chunk', 'agent_thought_chunk', 'tool_call'])

/** Applies updates that the backend streams while a prompt runs or a session loads. */
export function streamedUpdates({ getOrCreate, publish }: SessionTable) {
  function take(state: ChatSessionState, effects: readonly SessionEffect[]): SessionSnapshot {
    applyEffects(state, effects)
    // Compares object identity, so a change to the snapshot must replace the object instead of
    // mutating it.
    const hasNews = state.snapshot !== state.lastSnapshot && !isLoading(state)
    return hasNews ? publish(state) : state.lastSnapshot
  }

  return {
    applyAcpSessionNotification(notification: SessionNotification): SessionSnapshot {
      const state = getOrCreate(notification.sessionId)
      const effects = state.adapter.apply(notification)
      // Replacing the snapshot here counts as news for `take`, even if the update has no effects.
      // Both changes then go out in one publication.
      if (
        state.snapshot.progressMessage !== undefined &&
        endsProgress.has(notification.update.sessionUpdate)
      )
        state.snapshot = { ...state.snapshot, progressMessage: undefined }
      return take(state, effects)
    },

    applyAcpQemSessionNotification(news: ConversationNews): SessionSnapshot {
      const state = getOrCreate(news.sessionId)
      return take(state, state.adapter.applyQem(news))
    },
  }
}

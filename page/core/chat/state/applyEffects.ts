import { withMore } from '../../pagedList'
import { ChatState } from '../chatMessage'
import type { SessionSnapshot } from '../snapshot'
import type { SessionEffect } from '../updates/effects'
import type { ChatSessionState } from './sessionTable'
import { confirmSteer, dropUnconfirmedSteers, pruneSteers } from './steering'

export const isLoading = ({ snapshot }: ChatSessionState) =>
  snapshot.chatState === ChatState.LoadingConversation

function changesOf(state: ChatSessionState, effect: SessionEffect): Partial<SessionSnapshot> {
  const { session, tokenState, notifications, activeRunId } = state.snapshot
  switch (effect.type) {
    case 'messages':
      // While a session loads, its history collects in the adapter and is published at the end.
      if (isLoading(state)) return {}
      pruneSteers(state)
      return { messages: state.adapter.getMessages(), lastWordsAt: Date.now() }
    case 'tokenState':
      return { tokenState: { ...tokenState, ...effect.tokenState } }
    case 'progressMessage':
      return { progressMessage: effect.message }
    case 'sessionInfo':
      return {
        // A finished run won't read its pending steers any more. Usually the end of the prompt
        // attempt removes them, but a run that has outlived its connection has no attempt.
        ...(effect.activeRunId === null && dropUnconfirmedSteers(state)),
        session: session && effect.name ? { ...session, name: effect.name } : session,
        activeRunId: effect.activeRunId === undefined ? activeRunId : effect.activeRunId,
      }
    case 'localSteerConfirmed':
      confirmSteer(state, effect.messageId)
      return {}
    case 'notification':
      return { notifications: withMore(notifications, [effect.notification]) }
  }
}

export function applyEffects(state: ChatSessionState, effects: readonly SessionEffect[]): void {
  for (const effect of effects) state.snapshot = { ...state.snapshot, ...changesOf(state, effect) }
}

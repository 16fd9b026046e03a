import type { SessionSnapshot } from '../snapshot'
import type { SessionEffect } from '../updates/effects'
import type { ChatSessionState } from './sessionTable'
import { confirmSteer, pruneSteers } from './steering'

function changesOf(state: ChatSessionState, effect: SessionEffect): Partial<SessionSnapshot> {
  const { session, tokenState, notifications, activeRunId } = state.snapshot
  switch (effect.type) {
    case 'messages':
      pruneSteers(state)
      return { messages: state.adapter.getMessages() }
    case 'tokenState':
      return { tokenState: { ...tokenState, ...effect.tokenState } }
    case 'progressMessage':
      return { progressMessage: effect.message }
    case 'sessionInfo':
      return {
        session: session && effect.name ? { ...session, name: effect.name } : session,
        activeRunId: effect.activeRunId === undefined ? activeRunId : effect.activeRunId,
      }
    case 'localSteerConfirmed':
      confirmSteer(state, effect.messageId)
      return {}
    case 'notification':
      return { notifications: [...notifications, effect.notification] }
  }
}

export function applyEffects(state: ChatSessionState, effects: readonly SessionEffect[]): void {
  for (const effect of effects) state.snapshot = { ...state.snapshot, ...changesOf(state, effect) }
}

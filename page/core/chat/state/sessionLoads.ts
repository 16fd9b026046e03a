import type { SessionRecord } from '../../session/sessionRecord'
import { ChatState } from '../messages'
import { emptySnapshot } from '../snapshot'
import { createSessionUpdateAdapter } from '../updates/sessionUpdateAdapter'
import type { SessionTable } from './sessionTable'
import { pruneSteers } from './steering'

export function sessionLoads({ getOrCreate, publish }: SessionTable) {
  return {
    startSessionLoad(sessionId: string) {
      const state = getOrCreate(sessionId)
      const { session, submitError, activePromptAttemptId } = state.snapshot
      state.adapter = createSessionUpdateAdapter()
      state.pendingUserInputRequestIds = new Set()
      state.promptCancellationRestoreState = null
      state.pendingLocalSteerMessageIds = new Set()
      state.preConfirmedSteerMessageIds = new Set()
      state.snapshot = { ...emptySnapshot, session, submitError, activePromptAttemptId }
      return publish(state, { chatState: ChatState.LoadingConversation })
    },

    finishSessionLoad(sessionId: string, session: SessionRecord) {
      const state = getOrCreate(sessionId)
      pruneSteers(state)
      const isRunning = state.snapshot.activePromptAttemptId !== null
      return publish(state, {
        session,
        messages: state.adapter.getMessages(),
        sessionLoadError: undefined,
        progressMessage: undefined,
        chatState: isRunning ? ChatState.Streaming : ChatState.Idle,
      })
    },

    failSessionLoad: (sessionId: string, sessionLoadError: string) =>
      publish(getOrCreate(sessionId), {
        sessionLoadError,
        progressMessage: undefined,
        chatState: ChatState.Idle,
      }),

    setSessionLoadError: (sessionId: string, sessionLoadError?: string) =>
      publish(getOrCreate(sessionId), { sessionLoadError }),

    setSessionMetadata: (sessionId: string, session: SessionRecord) =>
      publish(getOrCreate(sessionId), { session }),
  }
}

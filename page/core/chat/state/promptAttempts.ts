import type { StopReason } from '@agentclientprotocol/sdk/unstable'
import { ChatState } from '../chatMessage'
import { isLoading } from './applyEffects'
import type { ChatSessionState, SessionTable } from './sessionTable'
import { dropUnconfirmedSteers } from './steering'

/** Snapshot changes that end the current prompt attempt. Also clears the open questions. */
function endAttempt(state: ChatSessionState) {
  state.openQuestions = new Map()
  return {
    ...dropUnconfirmedSteers(state),
    activePromptAttemptId: null,
    activeRunId: null,
    // An unfinished load goes on, and until its end the session only seems to be empty.
    chatState: isLoading(state) ? ChatState.LoadingConversation : ChatState.Idle,
  }
}

/**
 * Each prompt is an attempt with its own id. Ending or cancelling an attempt needs that id, so that
 * late responses can't affect the next attempt.
 */
export function promptAttempts({ get, getOrCreate, publish, subscribe }: SessionTable) {
  const findCancelled = (sessionId: string, attemptId: string) => {
    const state = get(sessionId)
    return state?.snapshot.pendingCancelPromptAttemptId === attemptId ? state : undefined
  }
  const findCurrent = (sessionId: string, attemptId: string) => {
    const state = get(sessionId)
    return state?.snapshot.activePromptAttemptId === attemptId ? state : undefined
  }

  return {
    isCurrentPromptAttempt: (sessionId: string, attemptId: string) =>
      findCurrent(sessionId, attemptId) !== undefined,

    startPromptAttempt(sessionId: string, attemptId: string) {
      const state = getOrCreate(sessionId)
      state.promptCancellationRestoreState = null
      return publish(state, {
        ...endAttempt(state),
        activePromptAttemptId: attemptId,
        pendingCancelPromptAttemptId: null,
        chatState: ChatState.Streaming,
        sessionLoadError: undefined,
        submitError: undefined,
        progressMessage: undefined,
        stopReason: undefined,
        notifications: [],
      })
    },

    /** A missing stop reason means that the turn failed. */
    finishPromptAttemptIfCurrent(
      sessionId: string,
      attemptId: string,
      stopReason?: StopReason,
    ): boolean {
      const state = findCurrent(sessionId, attemptId)
      if (!state) return false
      state.promptCancellationRestoreState = null
      publish(state, {
        ...endAttempt(state),
        pendingCancelPromptAttemptId: null,
        progressMessage: undefined,
        stopReason,
      })
      return true
    },

    /**
     * Ends the attempt when its end can't be observed any more, for instance after a lost
     * connection. `cancelled` means that the user stopped the turn.
     */
    clearActivePromptAttempt(sessionId: string, stopReason?: 'cancelled') {
      const state = get(sessionId)
      return state && publish(state, { ...endAttempt(state), stopReason })
    },

    startPromptCancellation(sessionId: string, attemptId: string) {
      const state = findCurrent(sessionId, attemptId)
      if (!state) return undefined
      const { activeRunId, chatState } = state.snapshot
      const { openQuestions } = state
      state.promptCancellationRestoreState = { activeRunId, chatState, openQuestions }
      return publish(state, {
        ...endAttempt(state),
        pendingCancelPromptAttemptId: attemptId,
        progressMessage: undefined,
      })
    },

    clearPromptCancellation(sessionId: string, attemptId: string) {
      const state = findCancelled(sessionId, attemptId)
      if (!state) return undefined
      state.promptCancellationRestoreState = null
      return publish(state, { pendingCancelPromptAttemptId: null })
    },

    restorePromptCancellation(sessionId: string, attemptId: string) {
      const state = findCancelled(sessionId, attemptId)
      const before = state?.promptCancellationRestoreState
      if (!state || !before) return undefined
      state.promptCancellationRestoreState = null
      state.openQuestions = before.openQuestions
      return publish(state, {
        activePromptAttemptId: attemptId,
        activeRunId: before.activeRunId,
        chatState: before.chatState,
        pendingCancelPromptAttemptId: null,
      })
    },

    /** Resolves when the backend has confirmed the cancellation. */
    waitForPromptCancellation(sessionId: string, attemptId: string): Promise<void> {
      if (!findCancelled(sessionId, attemptId)) return Promise.resolve()
      return new Promise((resolve) => {
        const stop = subscribe(sessionId, ({ pendingCancelPromptAttemptId }) => {
          if (pendingCancelPromptAttemptId === attemptId) return
          stop()
          resolve()
        })
      })
    },
  }
}

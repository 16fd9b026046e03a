/*
 * Rebuilds a session's conversation when its history is loaded again. A load starts by replacing
 * the adapter and emptying most of the snapshot, then history gathers in the new adapter, from
 * which a part can be published as `messagesToRead`. Finishing publishes the adapter's whole list
 * as `messages`, while failing publishes an error instead. Both endings clear `messagesToRead` and
 * `progressMessage` and leave the loading state.
 */
import type { SessionRecord } from '../../session/sessionRecord'
import { type ChatMessage, ChatState } from '../chatMessage'
import { emptySnapshot } from '../snapshot'
import { createSessionUpdateAdapter } from '../updates/sessionUpdateAdapter'
import type { SessionTable } from './sessionTable'
import { pruneSteers } from './steering'

export function sessionLoads({ getOrCreate, publish }: SessionTable) {
  return {
    startSessionLoad(sessionId: string) {
      const state = getOrCreate(sessionId)
      const { session, submitError, activePromptAttemptId, isBusyElsewhere, notifications } =
        state.snapshot
      // After a lost connection, the backend doesn't repeat what running tools have printed.
      state.adapter = createSessionUpdateAdapter([], state.adapter.printed)
      state.promptCancellationRestoreState = null
      // These ids belong to messages of the replaced adapter. `openQuestions` is kept, because
      // `finishSessionLoad` needs it.
      state.pendingLocalSteerMessageIds = new Set()
      state.preConfirmedSteerMessageIds = new Set()
      state.snapshot = {
        ...emptySnapshot,
        session,
        submitError,
        activePromptAttemptId,
        isBusyElsewhere,
        notifications,
      }
      return publish(state, { chatState: ChatState.LoadingConversation })
    },

    /** What has arrived of a loading session's history. The same list until more arrives. */
    getArrivedMessages: (sessionId: string) => getOrCreate(sessionId).adapter.getMessages(),

    showArrivedMessages: (sessionId: string, messagesToRead: readonly ChatMessage[]) =>
      publish(getOrCreate(sessionId), { messagesToRead }),

    finishSessionLoad(sessionId: string, session: SessionRecord) {
      const state = getOrCreate(sessionId)
      // The new adapter doesn't know the open questions yet, so each is added again. This must
      // happen before `getMessages`, or the published list would lack them.
      for (const show of state.openQuestions.values()) show(state.adapter)
      pruneSteers(state)
      const { activePromptAttemptId } = state.snapshot
      // With attempt `a` and no question the result is `Streaming`, without an attempt `Idle`. One
      // open question gives `WaitingForUserInput` in both cases.
      const resting = activePromptAttemptId === null ? ChatState.Idle : ChatState.Streaming
      const isAsking = state.openQuestions.size > 0
      return publish(state, {
        session,
        messages: state.adapter.getMessages(),
        messagesToRead: undefined,
        sessionLoadError: undefined,
        progressMessage: undefined,
        chatState: isAsking ? ChatState.WaitingForUserInput : resting,
      })
    },

    failSessionLoad: (sessionId: string, sessionLoadError: string) =>
      publish(getOrCreate(sessionId), {
        sessionLoadError,
        messagesToRead: undefined,
        progressMessage: undefined,
        chatState: ChatState.Idle,
      }),

    // Calling it without an error clears the previous one, since the explicit undefined overwrites
    // the field.
    setSessionLoadError: (sessionId: string, sessionLoadError?: string) =>
      publish(getOrCreate(sessionId), { sessionLoadError }),

    setSessionMetadata: (sessionId: string, session: SessionRecord) =>
      publish(getOrCreate(sessionId), { session }),
  }
}

import { type ChatMessage, ChatState } from '../chatMessage'
import { createSessionUpdateAdapter } from '../updates/sessionUpdateAdapter'
import { promptAttempts } from './promptAttempts'
import { sessionLoads } from './sessionLoads'
import { createSessionTable } from './sessionTable'
import { addLocalSteer, pruneSteers } from './steering'
import { streamedUpdates } from './streamedUpdates'
import { userInputRequests } from './userInputRequests'

/** Holds the state of every session in the page and notifies subscribers of changes. */
export function createChatSessionStore() {
  const table = createSessionTable()
  const { getOrCreate, publish } = table
  const { getSnapshot, listSessionIds, deleteSnapshot, subscribe, subscribeAll } = table

  return {
    getSnapshot,
    listSessionIds,
    deleteSnapshot,
    subscribe,
    subscribeAll,
    ...sessionLoads(table),
    ...promptAttempts(table),
    ...userInputRequests(table),
    ...streamedUpdates(table),

    setMessages(sessionId: string, messages: readonly ChatMessage[]) {
      const state = getOrCreate(sessionId)
      state.adapter = createSessionUpdateAdapter(messages)
      pruneSteers(state)
      return publish(state, { messages: state.adapter.getMessages() })
    },

    /**
     * Shows a message sent into the running turn, unless the backend has already streamed it back.
     */
    addPendingLocalSteerMessage(sessionId: string, message: ChatMessage) {
      const state = getOrCreate(sessionId)
      const { id } = message
      if (id === undefined || state.adapter.hasMessage(id)) return publish(state)
      addLocalSteer(state, { ...message, id })
      return publish(state, { messages: state.adapter.getMessages() })
    },

    setChatState: (sessionId: string, chatState: ChatState) =>
      publish(
        getOrCreate(sessionId),
        chatState === ChatState.Idle ? { chatState, progressMessage: undefined } : { chatState },
      ),

    /** Marks a session as used by another window. This window's last error is obsolete then. */
    setBusyElsewhere(sessionId: string, isBusyElsewhere: boolean) {
      const state = table.get(sessionId)
      return state && publish(state, { isBusyElsewhere, submitError: undefined })
    },

    setSubmitError: (sessionId: string, submitError?: string) =>
      publish(getOrCreate(sessionId), { submitError }),
  }
}

export type ChatSessionStore = ReturnType<typeof createChatSessionStore>

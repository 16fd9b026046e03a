import { type ChatMessage, ChatState } from '../messages'
import { createSessionUpdateAdapter } from '../updates/sessionUpdateAdapter'
import { promptAttempts } from './promptAttempts'
import { sessionLoads } from './sessionLoads'
import { createSessionTable } from './sessionTable'
import { addLocalSteer, pruneSteers } from './steering'
import { streamedUpdates } from './streamedUpdates'
import { userInputRequests } from './userInputRequests'

/** Keeps every conversation of a page, and tells its followers of each change. */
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

    /** Shows a message that was sent into the running turn, unless the backend was faster. */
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

    /** Of a session that the window still knows. What has failed here is the past then. */
    setBusyElsewhere(sessionId: string, isBusyElsewhere: boolean) {
      const state = table.get(sessionId)
      return state && publish(state, { isBusyElsewhere, submitError: undefined })
    },

    setSubmitError: (sessionId: string, submitError?: string) =>
      publish(getOrCreate(sessionId), { submitError }),
  }
}

export type ChatSessionStore = ReturnType<typeof createChatSessionStore>

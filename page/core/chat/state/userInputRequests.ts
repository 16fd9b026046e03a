/*
 * Tracks the questions that the agent has put to the user and switches the chat state with them. A
 * new question is shown through the adapter and kept in `openQuestions` with its show function, so
 * that a reload can add it again. The session waits until the last open question is settled, then
 * returns to streaming or idle.
 */
import { ChatState } from '../chatMessage'
import type {
  ElicitationRequestRecord,
  ElicitationStatus,
  PermissionRequestRecord,
} from '../requestRecords'
import type { SessionSnapshot } from '../snapshot'
import { applyEffects, isLoading } from './applyEffects'
import type { ChatSessionState, SessionTable, ShowQuestion } from './sessionTable'

const permissionKey = (toolCallId: string) => `permission:${toolCallId}`

/** Permission requests and forms that wait for the user. */
export function userInputRequests({ get, getOrCreate, publish }: SessionTable) {
  // Asking again under the same key replaces the stored function, so the question counts once.
  function ask(state: ChatSessionState, key: string, show: ShowQuestion) {
    applyEffects(state, show(state.adapter))
    state.openQuestions.set(key, show)
    // The question is published with the rest of the conversation after loading.
    if (isLoading(state)) return state.lastSnapshot
    return publish(state, { chatState: ChatState.WaitingForUserInput })
  }

  /** Removes a question. After the last one the turn continues. */
  function settle({ openQuestions, snapshot }: ChatSessionState, key: string) {
    // Only returns the changes; publishing is up to the caller. With two open questions and
    // attempt `a`, settling the first returns `{}` and settling the second returns `Streaming`.
    openQuestions.delete(key)
    const isWaiting = snapshot.chatState === ChatState.WaitingForUserInput
    if (!isWaiting || openQuestions.size > 0) return {}
    // After a lost connection the turn may go on too, but then only `activeRunId` shows it.
    const goesOn = snapshot.activePromptAttemptId !== null
    return { chatState: goesOn ? ChatState.Streaming : ChatState.Idle }
  }

  return {
    applyPermissionRequest(record: PermissionRequestRecord): SessionSnapshot {
      const { sessionId, toolCall } = record.request
      return ask(getOrCreate(sessionId), permissionKey(toolCall.toolCallId), (adapter) =>
        adapter.applyPermissionRequest(record),
      )
    },

    /** Removes the question from the conversation. */
    cancelPermissionRequest(sessionId: string, toolCallId: string, generation?: string) {
      const state = get(sessionId)
      if (!state) return undefined
      // The effects come first because `settle` reads the snapshot, and `publish` then sends both
      // changes together.
      applyEffects(state, state.adapter.cancelPermissionRequest(toolCallId, generation))
      return publish(state, settle(state, permissionKey(toolCallId)))
    },

    applyElicitationRequest(record: ElicitationRequestRecord): SessionSnapshot {
      return ask(getOrCreate(record.sessionId), `elicitation:${record.id}`, (adapter) =>
        adapter.applyElicitationRequest(record),
      )
    },

    setElicitationStatus(sessionId: string, id: string, status: ElicitationStatus) {
      const state = get(sessionId)
      const effects = state?.adapter.applyElicitationStatus(id, status) ?? []
      // An unknown session gives undefined. A status without effects notifies nobody.
      if (!state || effects.length === 0) return state?.lastSnapshot
      applyEffects(state, effects)
      return publish(state)
    },

    // Expects the full key with its prefix, such as `permission:` followed by the tool call id.
    resolveUserInputRequest(sessionId: string, key: string) {
      const state = get(sessionId)
      if (!state) return undefined
      const changes = settle(state, key)
      // Without a state change nobody is notified, but the key is gone, so a load that finishes
      // later doesn't show the question again.
      return changes.chatState ? publish(state, changes) : state.lastSnapshot
    },
  }
}

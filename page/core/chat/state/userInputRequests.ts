import type { ElicitationRequestRecord } from '../../requests/elicitations'
import type { PermissionRequestRecord } from '../../requests/permissions'
import { ChatState } from '../messages'
import { applyEffects } from './applyEffects'
import type { SessionTable } from './sessionTable'

const permissionKey = (toolCallId: string) => `permission:${toolCallId}`

/** Questions of the agent that wait for the user. */
export function userInputRequests({ get, getOrCreate, publish }: SessionTable) {
  return {
    applyPermissionRequest(record: PermissionRequestRecord) {
      const { sessionId, toolCall } = record.request
      const state = getOrCreate(sessionId)
      applyEffects(state, state.adapter.applyPermissionRequest(record))
      state.pendingUserInputRequestIds.add(permissionKey(toolCall.toolCallId))
      return publish(state, { chatState: ChatState.WaitingForUserInput })
    },

    cancelPermissionRequest(sessionId: string, toolCallId: string, generation?: string) {
      const state = get(sessionId)
      if (!state) return undefined
      applyEffects(state, state.adapter.cancelPermissionRequest(toolCallId, generation))
      state.pendingUserInputRequestIds.delete(permissionKey(toolCallId))
      return publish(state)
    },

    applyElicitationRequest(record: ElicitationRequestRecord) {
      const state = getOrCreate(record.sessionId)
      applyEffects(state, state.adapter.applyElicitationRequest(record))
      state.pendingUserInputRequestIds.add(`elicitation:${record.id}`)
      return publish(state, { chatState: ChatState.WaitingForUserInput })
    },

    setElicitationStatus(sessionId: string, id: string, status: 'submitted' | 'cancelled') {
      const state = get(sessionId)
      const effects = state?.adapter.applyElicitationStatus(id, status) ?? []
      if (!state || effects.length === 0) return state?.lastSnapshot
      applyEffects(state, effects)
      return publish(state)
    },

    /** Takes an answered request off; with the last one the turn goes on. */
    resolveUserInputRequest(sessionId: string, key: string) {
      const state = get(sessionId)
      if (!state) return undefined
      const { pendingUserInputRequestIds: pending, snapshot } = state
      pending.delete(key)
      if (pending.size > 0 || snapshot.chatState !== ChatState.WaitingForUserInput)
        return state.lastSnapshot
      // Of a turn that has outlived its connection only the run id tells.
      const goesOn = snapshot.activePromptAttemptId !== null
      return publish(state, { chatState: goesOn ? ChatState.Streaming : ChatState.Idle })
    },
  }
}

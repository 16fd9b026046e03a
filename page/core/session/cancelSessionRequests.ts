import { cancelSessionElicitations } from '../agentRequests/elicitations'
import { cancelSessionPermissionRequests } from '../agentRequests/permissions'

/** Refuses everything that the session's agent is asking the user. */
export function cancelSessionRequests(sessionId: string): void {
  cancelSessionPermissionRequests(sessionId)
  cancelSessionElicitations(sessionId)
}

import { cancelSessionElicitations } from '../requests/elicitations'
import { cancelSessionPermissionRequests } from '../requests/permissions'

/** Refuses everything that the session's agent is asking the user. */
export function cancelSessionRequests(sessionId: string): void {
  cancelSessionPermissionRequests(sessionId)
  cancelSessionElicitations(sessionId)
}

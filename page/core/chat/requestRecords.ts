import type { RequestPermissionRequest } from '@agentclientprotocol/sdk/unstable'
import type { ElicitationRequest } from '../../../protocol/elicitation'

/** A tool call that waits for the user, as the conversation shows it. */
export interface PermissionRequestRecord {
  /** New for every request, so that a card of an earlier one can't answer it. */
  generation: string
  request: RequestPermissionRequest
}

/** A form that waits for the user, as the conversation shows it. */
export interface ElicitationRequestRecord {
  id: string
  sessionId: string
  request: ElicitationRequest
  /** In milliseconds since the epoch. */
  expiresAt: number
}

import type { RequestPermissionRequest } from '@agentclientprotocol/sdk/unstable'
import type { ElicitationRequest } from '../../../protocol/elicitation'

/** A permission request for a tool call, as shown in the conversation. */
export interface PermissionRequestRecord {
  /** Unique for each request, so that the card of an earlier request can't answer this one. */
  generation: string
  request: RequestPermissionRequest
}

/** `expired`: the user hasn't answered within the time limit. */
export type ElicitationStatus = 'submitted' | 'cancelled' | 'expired'

/** A form that the agent asks the user to fill in, as shown in the conversation. */
export interface ElicitationRequestRecord {
  id: string
  sessionId: string
  request: ElicitationRequest
  /** Milliseconds since the epoch. */
  expiresAt: number
}

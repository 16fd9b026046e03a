import { isAcpReconnecting } from '../acp/connection'
import { hasBackendStopped } from '../acp/windowBackend'
import { cutOffTurns } from '../chat/cutOffTurns'
import { connectionLost } from '../chat/failures'
import { type ChatMessage, ChatState } from '../chat/messages'
import { spokenSession } from '../chat/spokenSession'
import { chatStoreReader } from '../chat/store'
import { getTurnStatus, type TurnStatus } from '../chat/turnStatus'
import { waitsForNetwork } from '../network/modelPlaces'
import type { SessionRecord } from '../session/sessionRecord'

/** All that decides, beside its queue, what may be sent to a chat's agent. */
export interface Situation {
  readonly turn: TurnStatus
  readonly chatState: ChatState
  /** The conversation is there, and is the backend's. */
  readonly isLoaded: boolean
  /** Connection and network are up. */
  readonly isConnected: boolean
  /** The user talks to the agent by voice, which takes no written messages meanwhile. */
  readonly isSpoken: boolean
  /** A turn that the connection has cut off is to be resumed first, by the page or by the user. */
  readonly cutOff?: 'resuming' | 'exhausted'
  /** Why the last turn has failed. */
  readonly failure?: string
  readonly messages: readonly ChatMessage[]
  readonly session?: SessionRecord
}

export function readSituation(sessionId: string): Situation {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const { session, messages = [], submitError, chatState = ChatState.Idle } = snapshot ?? {}
  const isOnline = !waitsForNetwork(session?.provider_name)
  return {
    turn: getTurnStatus(snapshot),
    chatState,
    isLoaded: session !== undefined && !snapshot?.sessionLoadError,
    isConnected: isOnline && !isAcpReconnecting() && !hasBackendStopped(),
    isSpoken: spokenSession.get().sessionId === sessionId,
    cutOff: cutOffTurns.get()[sessionId],
    failure: submitError === connectionLost ? undefined : submitError,
    messages,
    session,
  }
}

/** The agent takes a message now. */
export const isFree = ({ turn, isConnected, isSpoken }: Situation) =>
  turn === 'idle' && isConnected && !isSpoken

/** Nothing more goes out by itself until the user does something. */
export const waitsForUser = ({ cutOff, failure }: Situation) =>
  cutOff === 'exhausted' || failure !== undefined

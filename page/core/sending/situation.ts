import { isAgentReachable } from '../acp/isAgentReachable'
import { type ChatMessage, ChatState } from '../chat/chatMessage'
import { cutOffTurns } from '../chat/cutOffTurns'
import { connectionLost } from '../chat/keptFailures'
import { spokenSession } from '../chat/spokenSession'
import { chatStoreReader } from '../chat/store'
import { getTurnStatus, type TurnStatus } from '../chat/turnStatus'
import { waitsForNetwork } from '../network/modelPlaces'
import type { SessionRecord } from '../session/sessionRecord'

/** The state of a chat, besides its queue, that decides what can be sent to its agent. */
export interface Situation {
  readonly turn: TurnStatus
  readonly chatState: ChatState
  /** Whether the session was loaded from the backend without an error. */
  readonly isLoaded: boolean
  /** Whether connection and network are up. */
  readonly isConnected: boolean
  /** Whether a voice conversation is running, during which the agent takes no written messages. */
  readonly isSpoken: boolean
  /** Set if a lost connection has cut off a turn. `exhausted`: only the user can resume it. */
  readonly cutOff?: 'resuming' | 'exhausted'
  /** Error of the last turn. */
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
    isConnected: isOnline && isAgentReachable(),
    isSpoken: spokenSession.get().sessionId === sessionId,
    cutOff: cutOffTurns.get()[sessionId],
    failure: submitError === connectionLost ? undefined : submitError,
    messages,
    session,
  }
}

/** Whether the agent can take a message now. */
export const isFree = ({ turn, isConnected, isSpoken }: Situation) =>
  turn === 'idle' && isConnected && !isSpoken

/** Whether no queued message is sent until the user does something. */
export const waitsForUser = ({ cutOff, failure }: Situation) =>
  cutOff === 'exhausted' || failure !== undefined

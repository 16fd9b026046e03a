import { ChatState } from './chatMessage'
import type { SessionSnapshot } from './snapshot'

/**
 * State of a session's turn. To find out whether the agent is working, use this instead of single
 * fields of the snapshot.
 *
 * - `idle`: no turn is running, and a message would be accepted at once
 * - `loading`: the conversation or its agent is still loading or failed to load
 * - `working`: the agent writes, thinks, uses a tool or compacts the conversation
 * - `waiting`: the agent has asked the user something
 * - `stopping`: the user has stopped the turn, and the agent hasn't confirmed it yet
 * - `outlived`: the turn goes on, though the connection that it was started on is closed
 * - `elsewhere`: another window's turn is running, and its messages aren't shown here yet
 */
export type TurnStatus =
  'idle' | 'loading' | 'working' | 'waiting' | 'stopping' | 'outlived' | 'elsewhere'

export function getTurnStatus(snapshot: SessionSnapshot | undefined): TurnStatus {
  if (!snapshot) return 'loading'
  const { chatState, activePromptAttemptId, activeRunId } = snapshot
  if (snapshot.pendingCancelPromptAttemptId) return 'stopping'
  if (chatState === ChatState.LoadingConversation) return 'loading'
  if (chatState === ChatState.RestartingAgent) return 'loading'
  if (chatState === ChatState.WaitingForUserInput) return 'waiting'
  if (activePromptAttemptId) return 'working'
  if (activeRunId || chatState !== ChatState.Idle) return 'outlived'
  if (!snapshot.session || snapshot.sessionLoadError) return 'loading'
  return snapshot.isBusyElsewhere ? 'elsewhere' : 'idle'
}

/** Whether a turn is running, during which no prompt can be sent and no message edited. */
export function isTurnRunning(snapshot: SessionSnapshot | undefined): boolean {
  const status = getTurnStatus(snapshot)
  return status !== 'idle' && status !== 'loading'
}

/**
 * Whether the agent is working without waiting for the user. Includes turns that have lost their
 * connection, but not those of other windows.
 */
export function isAgentAtWork(snapshot: SessionSnapshot | undefined): boolean {
  const status = getTurnStatus(snapshot)
  return status === 'working' || status === 'outlived' || status === 'stopping'
}

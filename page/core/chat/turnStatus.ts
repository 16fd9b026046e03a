import { ChatState } from './messages'
import type { SessionSnapshot } from './snapshot'

/**
 * What a session's turn is doing. Whoever wants to know whether the agent is at work asks here, and
 * looks at no single field of the snapshot.
 *
 * - `idle`: no turn runs, and a message would be taken at once
 * - `loading`: the conversation or its agent isn't there yet, or couldn't be loaded
 * - `working`: the agent writes, thinks, uses a tool or compacts the conversation
 * - `waiting`: the agent has asked the user something
 * - `stopping`: the user has stopped the turn, and the agent hasn't confirmed it yet
 * - `outlived`: the turn goes on, though the connection that its prompt went out on is gone
 * - `elsewhere`: it is the turn of another window, whose words are still to be read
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

/** Nothing may be sent or rewritten under such a turn. */
export function isTurnRunning(snapshot: SessionSnapshot | undefined): boolean {
  const status = getTurnStatus(snapshot)
  return status !== 'idle' && status !== 'loading'
}

/** The agent is at it and waits for nobody, whether or not this window has sent it to work. */
export function isAgentAtWork(snapshot: SessionSnapshot | undefined): boolean {
  const status = getTurnStatus(snapshot)
  return status === 'working' || status === 'outlived' || status === 'stopping'
}

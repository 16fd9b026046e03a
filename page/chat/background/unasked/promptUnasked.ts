import { isAcpReconnecting } from '../../../core/acp/connection'
import { hasBackendStopped } from '../../../core/acp/windowBackend'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { ChatState } from '../../../core/chat/messages'
import { chatStoreReader } from '../../../core/chat/store'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { startTurn } from '../../../core/session/startTurn'
import { type Rewrite, rewriteMessage } from '../../turn/rewriteMessage'
import { isStopped } from './stoppedSessions'

interface Occasion {
  /** The user has stopped the session, but would want this all the same. */
  isWelcome?: boolean
}

/** Why the page can't write to a session by itself now; nothing when it can. */
export function findObstacle(sessionId: string, { isWelcome }: Occasion = {}): string | undefined {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  if (!snapshot?.session || snapshot.sessionLoadError) return 'no snapshot'
  if (isStopped(sessionId) && !isWelcome) return 'stopped'
  if (getTurnStatus(snapshot) !== 'idle') {
    const { chatState } = snapshot
    return chatState === ChatState.Idle ? ChatState.Streaming : chatState
  }
  return isAcpReconnecting() || hasBackendStopped() ? 'reconnecting' : undefined
}

const inSilence = () => {}

/**
 * What the page writes to an agent by itself goes through here. False when the session can't take
 * it, or its user wants none of it; then nothing is sent.
 */
export const promptUnasked = (
  sessionId: string,
  msg: string,
  images: ChatSubmission['images'] = [],
  occasion?: Occasion,
): boolean =>
  findObstacle(sessionId, occasion) === undefined &&
  startTurn(sessionId, { msg, images }, inSilence)

/** Lets the agent answer a message of the user's once more. */
export const repeatUnasked = (
  sessionId: string,
  message: Omit<Rewrite, 'mode'>,
  onError: (error: unknown) => void,
): boolean =>
  findObstacle(sessionId) === undefined &&
  rewriteMessage(sessionId, { ...message, mode: 'edit' }, { onFinish: inSilence, onError })

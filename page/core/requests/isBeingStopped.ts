import { chatStoreReader } from '../chat/store'

/**
 * The user has stopped the turn, but the agent had already sent its question. Nobody would answer it,
 * and an agent that waits for an answer never confirms the stop.
 */
export const isBeingStopped = (sessionId: string): boolean =>
  !!chatStoreReader.getSnapshot(sessionId)?.pendingCancelPromptAttemptId

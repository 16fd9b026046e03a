import { chatStoreReader } from '../chat/store'

/**
 * Whether the user has just stopped the turn. Questions that still arrive must be cancelled,
 * because an agent that waits for an answer never confirms the stop.
 */
export const isBeingStopped = (sessionId: string): boolean =>
  !!chatStoreReader.getSnapshot(sessionId)?.pendingCancelPromptAttemptId

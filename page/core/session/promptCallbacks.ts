import { chatStoreReader, type SessionSnapshot } from '../chat/store'

/** Callbacks of the code that sends a prompt. */
export interface PromptCallbacks {
  getCurrentSnapshot: () => SessionSnapshot | undefined
  /** Called at the end of the turn unless the user stopped it, with the error if it failed. */
  onFinish?: (error?: string) => void
}

/** The sender's snapshot of the session, or the store's if the sender has none. */
export const getCurrent = (sessionId: string, { getCurrentSnapshot }: PromptCallbacks) =>
  getCurrentSnapshot() ?? chatStoreReader.getSnapshot(sessionId)

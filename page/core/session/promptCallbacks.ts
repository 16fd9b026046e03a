import { chatStoreReader, type SessionSnapshot } from '../chat/store'

/** What the screen of a session gives along with a prompt. */
export interface PromptCallbacks {
  getCurrentSnapshot: () => SessionSnapshot | undefined
  /** The turn has ended by itself; with the text of its error when it failed. */
  onFinish?: (error?: string) => void
}

/** The session as whoever sends the prompt sees it: by now always the store's own snapshot. */
export const getCurrent = (sessionId: string, { getCurrentSnapshot }: PromptCallbacks) =>
  getCurrentSnapshot() ?? chatStoreReader.getSnapshot(sessionId)

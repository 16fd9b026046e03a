import { createChatDrafts } from '../drafts/chatDrafts'
import { chatStoreGlobal } from './store'

const failures = createChatDrafts<string>({
  name: 'failure',
  empty: '',
  read: (stored) => stored,
  write: (error) => error,
  join: (left, error) => error || left,
})

/**
 * Error of a message that its window can no longer send. The turn itself hasn't failed: the next
 * window sends the queued messages.
 */
export const connectionLost = 'Connection lost'

/** The error that ended the chat's last turn. Survives a reload of the window. */
export const getKeptFailure = failures.get
/** Takes over what closed windows have left of a chat's failure. */
export const takeLeftFailure = failures.takeLeft

/** Stores each chat's error until the returned function is called. */
export const keepFailures = (): (() => void) =>
  chatStoreGlobal.subscribeAll((sessionId, { submitError = '' }) =>
    failures.set(sessionId, submitError),
  )

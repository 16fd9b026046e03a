import { createSession } from './createSession'
import { loadSession, restoreSession } from './loadSession'
import { stop } from './stop'
import { submitMessage } from './submitMessage'
import { updateMessage } from './updateMessage'

/** What the chat screens do with a session. */
export const sessionApi = {
  createSession,
  loadSession,
  restoreSession,
  submitMessage,
  stop,
  updateMessage,
}

import { createSession } from './createSession'
import { loadSession, restoreSession } from './loadSession'
import { stop } from './stop'
import { submitMessage } from './submitMessage'
import { updateMessage } from './updateMessage'

/** The session functions that chat screens use. */
export const sessionApi = {
  createSession,
  loadSession,
  restoreSession,
  submitMessage,
  stop,
  updateMessage,
}

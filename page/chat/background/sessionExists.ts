import { isSessionGoneError } from '../../core/errors'
import { getSessionInfo } from '../../core/session/sessionList'

/** Also true if the backend can't be asked. */
export async function sessionExists(sessionId: string): Promise<boolean> {
  try {
    await getSessionInfo(sessionId)
    return true
  } catch (error) {
    return !isSessionGoneError(error)
  }
}

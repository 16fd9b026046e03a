import { isSessionGoneError } from '../../core/errors'
import { getSessionInfo } from '../../core/session/sessionList'

/** A session that can't be asked about counts as existing. */
export async function sessionExists(sessionId: string): Promise<boolean> {
  try {
    await getSessionInfo(sessionId)
    return true
  } catch (error) {
    return !isSessionGoneError(error)
  }
}

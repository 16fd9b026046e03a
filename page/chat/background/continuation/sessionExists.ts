import { chatStoreReader } from '../../../core/chat/store'
import { isSessionGoneError } from '../../../core/errors'
import { getSessionInfo } from '../../../core/session/sessionList'

/** A session that can't be asked about counts as existing. */
export async function sessionExists(sessionId: string): Promise<boolean> {
  if (chatStoreReader.getSnapshot(sessionId)) return true
  try {
    await getSessionInfo(sessionId)
    return true
  } catch (error) {
    return !isSessionGoneError(error)
  }
}

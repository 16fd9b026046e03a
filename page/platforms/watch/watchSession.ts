import type { WatchProfile } from '../../../bridge/records/aqo'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { isSessionGoneError } from '../../core/errors'
import { toWireExtensionConfig } from '../../core/extensions/extensionConfig'
import { newAcpSession } from '../../core/session/createSession'
import { compareActivity } from '../../core/session/lastActivity'
import {
  getSessionInfo,
  listRecentSessions,
  type SessionListItem,
} from '../../core/session/sessionList'
import { isWatchSessionName } from '../../core/session/watchSessionName'
import { isModelConnected } from '../selfCheck/runSelfCheck'
import { isWatchOfAnother, markWatchOwner } from './watchMemory'
import { ensureWatchRecipe, isLegacyRecipe } from './watchRecipe'
import { findWatchTools } from './watchTools'

async function findBoundSession({ sessionId, recipeId }: WatchProfile) {
  if (!sessionId || isLegacyRecipe(recipeId)) return undefined
  try {
    return await getSessionInfo(sessionId)
  } catch (error) {
    // After any other error the session may still exist, and a second one must not replace it.
    if (isSessionGoneError(error)) return undefined
    throw error
  }
}

/**
 * The watch's session, created if necessary. Undefined while the model, the platform's tools or a
 * folder to work in is missing.
 */
export async function ensureWatchSession(
  profile: WatchProfile,
): Promise<SessionListItem | undefined> {
  const bound = await findBoundSession(profile)
  if (bound) return bound

  const [recent, tools] = await Promise.all([listRecentSessions(300), findWatchTools()])
  const workingDir = recent.find((session) => session.workingDir)?.workingDir
  if (!workingDir || !tools || !(await isModelConnected())) return undefined
  const recipeId = await ensureWatchRecipe(profile.recipeId)

  // Strangers can write to the watch, so its agent gets only the platform's tools.
  const create = () => newAcpSession(workingDir, [toWireExtensionConfig(tools)], { recipeId })
  const { userId } = profile
  const [latest] = recent
    .filter(({ id, name }) => isWatchSessionName(name) && !isWatchOfAnother(id, userId))
    .sort(compareActivity)
  const sessionId = latest?.id ?? (await create()).sessionId
  markWatchOwner(sessionId, userId)
  await hostBridge.setAqoWatchSession({ userId, sessionId, recipeId })
  if (!latest) dispatchAppEvent(AppEvents.SESSION_CREATED)
  return latest ?? getSessionInfo(sessionId)
}

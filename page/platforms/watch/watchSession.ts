import type { WatchProfile } from '../../../bridge/records/aqo'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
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
    // Another failure says nothing about the session, so no second one takes its place.
    if (isSessionGoneError(error)) return undefined
    throw error
  }
}

/**
 * The session in which the agent keeps watch. Without a model, the platform's tools and a folder to
 * work in there is none yet.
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

  // Strangers write to the watch, so its agent gets the platform's tools alone.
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

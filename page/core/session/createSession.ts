import { type NewSessionMeta, readLoadedSessionMeta } from '../../../protocol/acpMeta'
import type { WireExtensionConfig } from '../../../protocol/records/extensions'
import { getAcpClient } from '../acp/connection'
import { AppEvents, dispatchAppEvent } from '../chat/events'
import { chatStore } from '../chat/store'
import { reportExtensionLoadResults } from './extensionLoadResults'
import { type SessionRecord, toSessionRecord } from './sessionRecord'

export interface RecipeOptions {
  recipeId?: string
  recipeDeeplink?: string
  /** Lets the recipe's parameter form take the values that the window was opened with. */
  recipeParameterScopeId?: string
}

/** Without a list the session gets the backend's default extensions, with an empty one none. */
export async function newAcpSession(
  workingDir: string,
  enabledExtensions?: WireExtensionConfig[],
  { recipeId, recipeDeeplink, recipeParameterScopeId }: RecipeOptions = {},
) {
  const { connection, qem } = await getAcpClient()
  const _meta: NewSessionMeta = {
    client: 'qem-desktop',
    enabledExtensions,
    recipeId,
    recipeDeeplink: recipeId ? undefined : recipeDeeplink,
    recipeParameterScopeId,
  }
  const created = await connection.agent.request('session/new', {
    cwd: workingDir,
    mcpServers: [],
    _meta,
  })
  const { sessionId } = created
  const { session: sessionInfo } = await qem.sessionInfo_unstable({ sessionId })
  return { sessionId, sessionInfo, meta: readLoadedSessionMeta(created._meta) }
}

export async function createSession(
  workingDir: string,
  enabledExtensions?: WireExtensionConfig[],
  options?: RecipeOptions,
): Promise<SessionRecord> {
  const created = await newAcpSession(workingDir, enabledExtensions, options)
  const { sessionId, sessionInfo, meta } = created
  const session = toSessionRecord(sessionInfo, meta)
  reportExtensionLoadResults(meta.extensionResults)
  dispatchAppEvent(AppEvents.SESSION_EXTENSIONS_LOADED, { sessionId })
  chatStore.finishSessionLoad(sessionId, session)
  return session
}

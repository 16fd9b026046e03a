import { readLoadedSessionMeta } from '../../../protocol/acpMeta'
import { getAcpClient } from '../acp/connection'
import { hasBackendStopped } from '../acp/windowBackend'
import { AppEvents, dispatchAppEvent } from '../appEvents'
import { getKeptFailure, takeLeftFailure } from '../chat/keptFailures'
import { chatStore, chatStoreReader } from '../chat/store'
import { getUserFacingErrorText } from '../errors'
import { reportExtensionLoadResults } from './extensionLoadResults'
import { isContinuedElsewhere } from './isContinuedElsewhere'
import { toSessionRecord } from './sessionRecord'

interface LoadOptions {
  onSessionLoaded?: () => void
}

/** Running loads by session, shared by concurrent callers. They resolve to false on failure. */
const runningLoads = new Map<string, Promise<boolean>>()

/** Shows the error of the last turn, which a closed window may have stored. */
async function showLeftFailure(sessionId: string) {
  await takeLeftFailure(sessionId)
  const failure = getKeptFailure(sessionId)
  if (failure) chatStore.setSubmitError(sessionId, failure)
}

/**
 * Requests a session, whose conversation arrives as updates before the answer does. If the
 * connection is lost, the load begins again on the next one.
 */
async function requestSession(sessionId: string) {
  const { connection, qem } = await getAcpClient()
  try {
    const { cwd } = (await qem.sessionInfo_unstable({ sessionId })).session
    const { _meta } = await connection.agent.request('session/load', {
      sessionId,
      cwd,
      mcpServers: [],
    })
    const { session } = await qem.sessionInfo_unstable({ sessionId })
    return { session, loaded: readLoadedSessionMeta(_meta) }
  } catch (error) {
    if (!connection.signal.aborted) throw error
    // Drops the part of the conversation that has already arrived.
    chatStore.startSessionLoad(sessionId)
    return requestSession(sessionId)
  }
}

async function load(sessionId: string): Promise<boolean> {
  const known = chatStoreReader.getSnapshot(sessionId)
  const failure = !known && getKeptFailure(sessionId)
  if (failure) chatStore.setSubmitError(sessionId, failure)
  chatStore.startSessionLoad(sessionId)
  try {
    if (!known) await showLeftFailure(sessionId)
    const { session, loaded } = await requestSession(sessionId)
    reportExtensionLoadResults(loaded.extensionResults)
    dispatchAppEvent(AppEvents.SESSION_EXTENSIONS_LOADED, { sessionId })
    chatStore.finishSessionLoad(sessionId, toSessionRecord(session, loaded))
    return true
  } catch (error) {
    console.error('Failed to load ACP session:', error)
    // Keeps the conversation readable if the backend has ended.
    if (known) chatStore.setMessages(sessionId, known.messages)
    chatStore.failSessionLoad(sessionId, getUserFacingErrorText(error))
    return false
  }
}

async function loadAcpSession(sessionId: string, { onSessionLoaded }: LoadOptions) {
  let running = runningLoads.get(sessionId)
  if (!running) {
    running = load(sessionId).finally(() => runningLoads.delete(sessionId))
    runningLoads.set(sessionId, running)
  }
  if (await running) onSessionLoaded?.()
}

export async function loadSession(sessionId: string, options: LoadOptions = {}): Promise<void> {
  const known = chatStoreReader.getSnapshot(sessionId)
  if (!known?.session || known.sessionLoadError) return loadAcpSession(sessionId, options)
  dispatchAppEvent(AppEvents.SESSION_EXTENSIONS_LOADED, { sessionId })
  options.onSessionLoaded?.()
  if (await isContinuedElsewhere(sessionId)) await loadAcpSession(sessionId, options)
}

/** Loads the session again from the backend, for instance after a lost connection. */
export async function restoreSession(sessionId: string): Promise<void> {
  if (!hasBackendStopped()) await loadAcpSession(sessionId, {})
}

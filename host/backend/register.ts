import { app } from 'electron'
import { handle } from '../bridge'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { allSessions } from '../windows/browsingSessions'
import { listChatWindows } from '../windows/chatWindows'
import { isHidden } from '../windows/hideWindow'
import { backendHttpGet } from './backendHttpGet'
import { backendStatus, recheckExternalBackend } from './backendStatus'
import {
  backendLeases,
  diagnosticsDir,
  disableExternalBackend,
  hasStoppedBackend,
  trustStore,
} from './backends'
import {
  installCertificateErrorHook,
  installCertificateVerifier,
} from './certificates/certificateHooks'
import { keepSchedulesRunning } from './keepSchedulesRunning'
import { endOrphanedBackends } from './orphanedBackends'
import { normalizePathRoot } from './pathRoot'

/**
 * When the user logs out, all processes are told to end at once, and a backend may exit before this
 * process notices. A new backend would then be left behind.
 */
const logoutMs = 2000

/** A hidden window whose backend has exited would be of no use when it is shown again. */
function closeUselessWindows(): void {
  for (const window of listChatWindows()) {
    if (isHidden(window) && hasStoppedBackend(window)) window.close()
  }
}

/** Answers the pages' requests about their backend, and prepares for starting backends. */
export function registerBackend(): void {
  normalizePathRoot(process.env)
  installCertificateErrorHook(app, trustStore)
  installCertificateVerifier(allSessions(), trustStore)
  backendLeases.onExit = () => {
    closeUselessWindows()
    if (!backendLeases.hasRunning()) keepSchedulesRunning(logoutMs)
  }
  void endOrphanedBackends(diagnosticsDir(), log)

  handle('getAcpUrl', async ({ id }) => {
    await backendLeases.whenAttached(id)
    return backendLeases.getAcpUrl(id)
  })
  handle('getSecretKey', async ({ id }) => {
    await backendLeases.whenAttached(id)
    return backendLeases.getSecretKey(id)
  })
  handle('getBackendStatus', (sender) => {
    const status = backendStatus.get()
    const lease = backendLeases.get(sender.id)
    return status.mode === 'external' && lease
      ? recheckExternalBackend(status, lease, backendHttpGet)
      : status
  })
  handle('disableExternalBackend', () => {
    disableExternalBackend()
    return !loadSettings().externalQemd.enabled
  })
}

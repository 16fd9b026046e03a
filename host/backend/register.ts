import { app } from 'electron'
import { handle } from '../bridge'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { allSessions } from '../windows/browsingSessions'
import { backendHttpGet } from './backendHttpGet'
import { backendStatus, recheckExternalBackend } from './backendStatus'
import { backendLeases, diagnosticsDir, disableExternalBackend, trustStore } from './backends'
import {
  installCertificateErrorHook,
  installCertificateVerifier,
} from './certificates/certificateHooks'
import { keepSchedulesRunning } from './keepSchedulesRunning'
import { endOrphanedBackends } from './orphanedBackends'
import { normalizePathRoot } from './pathRoot'

/** Answers the pages' requests about their backend, and prepares for starting backends. */
export function registerBackend(): void {
  normalizePathRoot(process.env)
  installCertificateErrorHook(app, trustStore)
  installCertificateVerifier(allSessions(), trustStore)
  backendLeases.onLastExit = keepSchedulesRunning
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

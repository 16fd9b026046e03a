import { homedir } from 'node:os'
import { join } from 'node:path'
import { app } from 'electron'
import { handle } from '../bridge'
import { log } from '../log'
import { loadSettings, updateSettings } from '../settings/settings'
import { callServer } from '../web/callServer'
import { registerAcpOrigin } from '../windows/contentSecurityPolicy'
import { resolveExternalBackend } from '../windows/externalBackend'
import { allSessions } from '../windows/sessions'
import { backendHttpGet } from './backendHttpGet'
import { backendStatus, recheckExternalBackend } from './backendStatus'
import { installCertificateErrorHook, installCertificateVerifier } from './certificateHooks'
import { CertificateTrustStore } from './certificateTrustStore'
import { type ExternalBackend, type ExternalLease, startExternalLease } from './externalLease'
import { askAboutCertificate, knownCertificates } from './knownCertificates'
import { BackendLeases } from './leases'
import { endLeftBackends } from './leftBackends'
import { type LocalLease, startLocalLease } from './localLease'
import { getLoginShellPath } from './loginShellPath'
import { normalizePathRoot } from './pathRoot'
import { newSecret } from './secret'

export const backendLeases = new BackendLeases(log, () => keepSchedulesRunning())
export const trustStore = new CertificateTrustStore(knownCertificates, askAboutCertificate)

/** Shared by all local backends of this run. Must never be written to a file or sent elsewhere. */
export const localBackendSecret = newSecret()

const leaving = new AbortController()
const localStarts = new Set<Promise<unknown>>()

const diagnosticsDir = () => join(app.getPath('userData'), 'logs', 'startup')

/**
 * Starts a backend for a new window. The caller attaches the window to the lease, or cleans the
 * lease up. Throws (already logged) when the backend does not start; null when the application is
 * quitting and no window should open.
 */
export async function leaseLocalBackend({ dir }: { dir: string }): Promise<LocalLease | null> {
  if (leaving.signal.aborted) return null
  backendStatus.setLocal()
  const start = startLocalLease({
    dir,
    serverSecret: localBackendSecret,
    loginShellPath: await getLoginShellPath(log),
    isPackaged: app.isPackaged,
    resourcesPath: app.isPackaged ? process.resourcesPath : undefined,
    logger: log,
    diagnosticsDir: diagnosticsDir(),
    readinessFetch: callServer,
    signal: leaving.signal,
    trustStore,
    leases: backendLeases,
  })
  localStarts.add(start)
  try {
    return await start
  } catch (error) {
    if (leaving.signal.aborted) return null
    log.error('qem serve failed to start', error)
    throw error
  } finally {
    localStarts.delete(start)
  }
}

const schedulerPauseMs = 60_000
let nextSchedulerStart = 0

/**
 * Only backends run schedules. When no window has one (started in the background, or a hidden
 * window's backend has exited), this starts a backend without a window, at most once a minute. That
 * one runs until the application quits, because a schedule may be running in it.
 */
export function keepSchedulesRunning(
  startBackend: () => Promise<unknown> = () => leaseLocalBackend({ dir: homedir() }),
): void {
  const now = Date.now()
  const start = Math.max(now, nextSchedulerStart)
  nextSchedulerStart = start + schedulerPauseMs
  setTimeout(() => {
    if (backendLeases.hasRunning() || localStarts.size > 0 || usesExternalBackend()) return
    startBackend().catch(() => keepSchedulesRunning(startBackend))
  }, start - now).unref()
}

function usesExternalBackend(): boolean {
  try {
    return resolveExternalBackend(loadSettings(), process.env) !== undefined
  } catch {
    // An external backend is configured, though incompletely.
    return true
  }
}

/** Checks an external backend for a new window. Never rejects: failures are part of the result. */
export function leaseExternalBackend(choice: ExternalBackend): Promise<ExternalLease> {
  return startExternalLease(choice, {
    trustStore,
    leases: backendLeases,
    setStatus: backendStatus.set,
    registerAcpOrigin,
    request: backendHttpGet,
    logger: log,
  })
}

/**
 * Stops every backend, including those still starting, and prevents new ones. For use before the
 * process exits. Takes a few seconds at most, then unresponsive backends are killed.
 */
export async function endAllBackends(): Promise<void> {
  leaving.abort()
  const count = backendLeases.activeLeaseCount
  if (count > 0) log.info(`App quitting, cleaning up ${count} backend lease(s)`)
  await Promise.all([backendLeases.cleanupAll(), Promise.allSettled(localStarts)])
  // A backend that had just finished starting may have added its lease meanwhile.
  await backendLeases.cleanupAll()
}

/** Whether a window's own backend has exited. Nothing restarts it. */
export const hasStoppedBackend = ({ id }: { id: number }): boolean =>
  backendLeases.get(id)?.exited === true

/** Affects new windows only; open ones keep their backend. */
export function disableExternalBackend(): void {
  updateSettings(({ externalQemd }) => {
    externalQemd.enabled = false
  })
  backendStatus.setLocal()
}

export function registerBackend(): void {
  normalizePathRoot(process.env)
  installCertificateErrorHook(app, trustStore)
  installCertificateVerifier(allSessions(), trustStore)
  void endLeftBackends(diagnosticsDir(), log)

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

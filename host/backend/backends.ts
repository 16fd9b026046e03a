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
import { askSiteAgain, backendStatus } from './backendStatus'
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

/** The secret of all local backends of this run. It never leaves the machine or reaches a file. */
export const localBackendSecret = newSecret()

const leaving = new AbortController()
const localStarts = new Set<Promise<unknown>>()

const diagnosticsDir = () => join(app.getPath('userData'), 'logs', 'startup')

/**
 * Starts a backend for a new window. The caller attaches the window to the lease, or cleans the
 * lease up. Throws, already logged, when the backend does not start; answers null when the
 * application is leaving, so that no window is wanted any more.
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
 * Only backends run schedules, so one without a window stands in where no window has any: after a
 * start in the background, or when the backend of a hidden window has ended. It stays until the
 * application ends, as a schedule may be running in it. Starts are a minute apart at least.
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
    // The environment names one, though not completely.
    return true
  }
}

/** Checks an external backend for a new window. Never throws: the answer tells what went wrong. */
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
 * For whoever ends this process: stops every backend, those still starting included, and lets no
 * new one start. Takes no longer than the few seconds after which a deaf backend is killed.
 */
export async function endAllBackends(): Promise<void> {
  leaving.abort()
  const count = backendLeases.activeLeaseCount
  if (count > 0) log.info(`App quitting, cleaning up ${count} backend lease(s)`)
  await Promise.all([backendLeases.cleanupAll(), Promise.allSettled(localStarts)])
  // A start that was just done has become a lease meanwhile.
  await backendLeases.cleanupAll()
}

/** Whether a window's own backend has ended. Nothing brings it back. */
export const hasStoppedBackend = ({ id }: { id: number }): boolean =>
  backendLeases.get(id)?.exited === true

/** The next window gets a local backend; those that are open keep theirs. */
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
      ? askSiteAgain(status, lease, backendHttpGet)
      : status
  })
  handle('disableExternalBackend', () => {
    disableExternalBackend()
    return !loadSettings().externalQemd.enabled
  })
}

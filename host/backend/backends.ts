import { join } from 'node:path'
import { app } from 'electron'
import { log } from '../log'
import { updateSettings } from '../settings/settings'
import { registerAcpOrigin } from '../windows/contentSecurityPolicy'
import { backendHttpGet } from './backendHttpGet'
import { backendStatus } from './backendStatus'
import { askAboutCertificate } from './certificates/askAboutCertificate'
import { CertificateTrustStore } from './certificates/certificateTrustStore'
import { knownCertificates } from './certificates/savedCertificates'
import {
  type ExternalBackend,
  type ExternalLease,
  startExternalLease,
} from './external/startExternalLease'
import { BackendLeases } from './leases'
import { prepareLocalFetch } from './localFetch'
import { type LocalLease, startLocalLease } from './localLease'
import { newSecret } from './secret'
import { readTerminal } from './terminal'

export const backendLeases = new BackendLeases(log)
export const trustStore = new CertificateTrustStore(knownCertificates, askAboutCertificate)

/** Shared by all local backends of this run. Must never be written to a file or sent elsewhere. */
export const localBackendSecret = newSecret()

let localFetch: ReturnType<typeof prepareLocalFetch> | undefined

const leaving = new AbortController()
const localStarts = new Set<Promise<unknown>>()

/** Folder for the startup diagnostics of each backend. */
export const diagnosticsDir = () => join(app.getPath('userData'), 'logs', 'startup')

/**
 * Starts a backend for a new window. The caller attaches the window to the lease, or cleans the
 * lease up. Throws (already logged) when the backend does not start; null when the application is
 * quitting and no window should open.
 */
export async function leaseLocalBackend({ dir }: { dir: string }): Promise<LocalLease | null> {
  if (leaving.signal.aborted) return null
  backendStatus.setLocal()
  const start = startLocally(dir)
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

async function startLocally(dir: string): Promise<LocalLease> {
  localFetch ??= prepareLocalFetch(trustStore)
  const [terminal, readinessFetch] = await Promise.all([readTerminal(), localFetch])
  return startLocalLease({
    dir,
    serverSecret: localBackendSecret,
    terminal,
    isPackaged: app.isPackaged,
    resourcesPath: app.isPackaged ? process.resourcesPath : undefined,
    logger: log,
    diagnosticsDir: diagnosticsDir(),
    readinessFetch,
    signal: leaving.signal,
    trustStore,
    leases: backendLeases,
  })
}

export const isStartingBackend = (): boolean => localStarts.size > 0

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

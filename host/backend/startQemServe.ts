import type { ChildProcess } from 'node:child_process'
import { setTimeout as delay } from 'node:timers/promises'
import { errorText } from '../errors'
import { checkFolder } from '../files/checkFolder'
import type { Logger } from '../log'
import { type BackendProcess, spawnBackend } from './backendProcess'
import { buildLocalBackendUrls, type LocalBackendUrls } from './backendUrls'
import { buildBackendEnv, type Environment } from './childEnvironment'
import { isLoopbackPortFree, pickFreeLoopbackPort } from './freePort'
import { resolveQemBinary } from './resolveQemBinary'
import { createStartupDiagnostics, type StartupRecorder } from './startupDiagnosticsFile'
import { hasExited, stopGraceMs } from './terminateProcess'
import {
  type ReadinessFetch,
  startTimeoutMs,
  waitForBackendReadiness,
} from './waitForBackendReadiness'

export interface QemServeOptions {
  /** Working directory; defaults to that of the host process. */
  dir?: string
  serverSecret: string
  tls?: boolean
  /** Variables that a new terminal of the user has. */
  terminal?: Environment | null
  isPackaged: boolean
  resourcesPath?: string
  logger: Logger
  diagnosticsDir?: string
  readinessFetch?: ReadinessFetch
  /** Aborting stops the process and makes the start fail. */
  signal?: AbortSignal
  limits?: Partial<typeof defaultLimits>
}

const defaultLimits = { readinessMs: startTimeoutMs, fingerprintMs: 5000, stopGraceMs }

/** A running backend on this computer. */
export interface LocalBackend {
  acpUrl: string
  workingDir: string
  process: ChildProcess
  /** The fingerprint that the backend printed; null without TLS. */
  certFingerprint: string | null
  cleanup: () => Promise<void>
  hasExited: () => boolean
  getExitDetails: () => { code: number | null; signal: NodeJS.Signals | null }
}

/** Another program took the port after it was picked, but before the backend could. */
export class PortTakenError extends Error {}

/** Starts `qem serve` and waits until it is ready. If that fails, the process is stopped. */
export async function startQemServe(options: QemServeOptions): Promise<LocalBackend> {
  const workingDir = options.dir || process.cwd()
  const diagnostics = createStartupDiagnostics(options.diagnosticsDir, workingDir, options.logger)
  try {
    return await start({ ...options, workingDir, diagnostics })
  } catch (error) {
    if (!diagnostics || error instanceof PortTakenError) throw error
    const message = errorText(error)
    const hint = `Startup diagnostics: ${diagnostics.diagnosticsPath}`
    throw new Error(`${message} ${hint}`, { cause: error })
  }
}

interface Start extends QemServeOptions {
  workingDir: string
  diagnostics: StartupRecorder | null
}

async function start(options: Start): Promise<LocalBackend> {
  const { workingDir, tls = false, terminal, signal, logger, diagnostics } = options
  const limits = { ...defaultLimits, ...options.limits }

  const secret = options.serverSecret.trim()
  if (!secret) {
    const message = 'QEM_SERVER__SECRET_KEY is required for qem serve'
    diagnostics?.record('configuration_error', { message })
    throw new Error(message)
  }
  const binaryPath = findBinary(options)
  // Starting a program there would block the whole host process until the drive answers.
  if ((await checkFolder(workingDir)) === 'silent') {
    throw new Error(`The folder ${workingDir} doesn’t answer. Its drive may be out of reach.`)
  }
  const port = await pickFreeLoopbackPort()
  const urls = buildLocalBackendUrls(port, secret, tls ? 'https' : 'http')
  const args = serveArguments(port, tls)

  signal?.throwIfAborted()
  logger.info(`Starting qem serve from: ${binaryPath} on port ${port} in dir ${workingDir}`)
  if (diagnostics) {
    const { httpBaseUrl, statusUrl, healthUrl, redactedAcpUrl: acpUrl } = urls
    const known = { binaryPath, httpBaseUrl, readinessUrl: statusUrl, statusUrl, healthUrl, acpUrl }
    Object.assign(diagnostics.diagnostics, known)
    diagnostics.record('spawn_start', { binaryPath, port, tls, workingDir, args })
  }
  const backend = spawnBackend({
    binaryPath,
    args,
    workingDir,
    port,
    env: buildBackendEnv({ secret, binaryPath, terminal }),
    secret,
    stopGraceMs: limits.stopGraceMs,
    logger,
    diagnostics,
  })
  const { child, stop } = backend
  signal?.addEventListener('abort', stop)
  try {
    await waitUntilReady(backend, urls, limits.readinessMs, options)
    const certFingerprint = tls
      ? await waitForFingerprint(backend, urls, limits.fingerprintMs, diagnostics)
      : null
    signal?.throwIfAborted()
    return {
      acpUrl: urls.acpUrl,
      workingDir,
      process: child,
      certFingerprint,
      cleanup: stop,
      hasExited: () => hasExited(child),
      getExitDetails: () => ({ code: child.exitCode, signal: child.signalCode }),
    }
  } catch (error) {
    const lostPort = backend.isUnavailable() && !(await isLoopbackPortFree(port))
    await backend.stop()
    throw lostPort ? new PortTakenError(errorText(error), { cause: error }) : error
  } finally {
    signal?.removeEventListener('abort', stop)
    backend.stopWatching()
  }
}

function findBinary({ isPackaged, resourcesPath, diagnostics }: Start): string {
  try {
    return resolveQemBinary({ isPackaged, resourcesPath })
  } catch (error) {
    const message = errorText(error)
    diagnostics?.record('binary_resolve_error', { message })
    throw error
  }
}

const serveArguments = (port: number, tls: boolean): string[] => [
  'serve',
  ...(tls ? ['--tls'] : []),
  ...['--platform', 'desktop'],
  '--enable-scheduler',
  ...['--host', '127.0.0.1'],
  ...['--port', String(port)],
]

async function waitUntilReady(
  backend: BackendProcess,
  { statusUrl, healthUrl }: LocalBackendUrls,
  timeoutMs: number,
  { readinessFetch = fetch, diagnostics }: Start,
): Promise<void> {
  const ready = await waitForBackendReadiness({
    statusUrl,
    healthUrl,
    errorLog: backend.errorLog,
    isProcessUnavailable: backend.isUnavailable,
    readinessFetch,
    onEvent: (name, details) => diagnostics?.record(name, details),
    timeoutMs,
  })
  if (ready) return
  const end = await backend.describeEnd()
  throw new Error(`qem serve did not become ready on ${statusUrl}.${end}`)
}

async function waitForFingerprint(
  backend: BackendProcess,
  { statusUrl }: LocalBackendUrls,
  timeoutMs: number,
  diagnostics: StartupRecorder | null,
): Promise<string> {
  diagnostics?.record('fingerprint_wait_start', { timeoutMs })
  const fingerprint = await Promise.race([
    backend.fingerprint,
    delay(timeoutMs, null, { ref: false }),
  ])
  if (fingerprint) return fingerprint
  const { exitCode, signalCode: exitSignal } = backend.child
  const exited = hasExited(backend.child)
  diagnostics?.record('fingerprint_missing', { timeoutMs, exited, exitCode, exitSignal })
  const end = await backend.describeEnd()
  throw new Error(`qem serve did not emit TLS certificate fingerprint on ${statusUrl}.${end}`)
}

import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'
import { setTimeout as delay } from 'node:timers/promises'
import type { Logger } from '../log'
import { readPrintedFingerprint } from './certificates/printedFingerprint'
import type { Environment } from './childEnvironment'
import { programCommand } from './programCommand'
import { spawnErrorCause } from './spawnError'
import type { StartupRecorder } from './startupDiagnosticsFile'
import { hasExited, terminateProcess } from './terminateProcess'
import { isFatalLine } from './waitForBackendReadiness'

const errorLinesKept = 100
const lastOutputMs = 250

interface SpawnOptions {
  binaryPath: string
  args: string[]
  workingDir: string
  port: number
  env: Environment
  /** Redacted from all kept and logged output. */
  secret: string
  stopGraceMs: number
  logger: Logger
  diagnostics: StartupRecorder | null
}

export type BackendProcess = ReturnType<typeof spawnBackend>

/** Starts the program and keeps its error output and exit code to explain failures. */
export function spawnBackend(options: SpawnOptions) {
  const { workingDir, port, logger, diagnostics } = options
  const where = `port ${port} and dir ${workingDir}`
  const errorLog: string[] = []
  const keepErrorLine = (line: string) => {
    errorLog.push(line)
    if (errorLog.length > errorLinesKept) errorLog.shift()
  }

  const reportSpawnError = (error: Error) => {
    logger.error(`Failed to start qem serve on ${where}`, error)
    diagnostics?.record('spawn_error', { message: error.message, name: error.name })
    keepErrorLine(error.message)
    const cause = spawnErrorCause(error, options)
    if (!cause) return
    logger.error(cause)
    keepErrorLine(cause)
  }

  const spawnProgram = () =>
    spawn(...programCommand(options.binaryPath, options.args), {
      cwd: workingDir,
      env: options.env,
      stdio: ['ignore', 'pipe', 'pipe'],
      windowsHide: true,
    })
  let child: ReturnType<typeof spawnProgram>
  try {
    child = spawnProgram()
  } catch (error) {
    // A program built for another platform throws; other failures arrive as an event.
    if (error instanceof Error) reportSpawnError(error)
    throw new Error(errorLog.join('\n'), { cause: error })
  }
  const ended = new Promise<null>((resolve) => {
    child.once('exit', () => resolve(null))
    child.once('error', () => resolve(null))
  })
  const closed = new Promise<void>((resolve) => child.once('close', () => resolve()))

  child.on('error', reportSpawnError)
  child.once('exit', (code, signal) => {
    logger.info(`qem serve process exited with code ${code} and signal ${signal} for ${where}`)
    if (!diagnostics) return
    diagnostics.diagnostics.childExitCode = code
    diagnostics.diagnostics.childExitSignal = signal
    diagnostics.record('child_exit', { code, signal })
  })
  if (diagnostics && child.pid !== undefined) {
    diagnostics.diagnostics.pid = child.pid
    diagnostics.record('spawn_success', { pid: child.pid })
  }

  const errorLines = createInterface({ input: child.stderr, crlfDelay: Number.POSITIVE_INFINITY })
  errorLines.on('line', (text) => {
    const line = text.replaceAll(options.secret, 'REDACTED')
    if (!line.trim()) return
    keepErrorLine(line)
    diagnostics?.addStderrLine(line)
    if (isFatalLine(line)) logger.error(`qem serve stderr for ${where}: ${line}`)
  })
  const printedFingerprint = readPrintedFingerprint(child.stdout).then((fingerprint) => {
    if (!fingerprint) return ended
    logger.info(`Pinned cert fingerprint: ${fingerprint}`)
    diagnostics?.record('fingerprint_received', { certFingerprint: fingerprint })
    return fingerprint
  })

  const isUnavailable = () => child.pid === undefined || hasExited(child)
  let stopping: Promise<void> | undefined
  return {
    child,
    errorLog: errorLog as readonly string[],
    /** The certificate's fingerprint; null when the process exits without printing it. */
    fingerprint: Promise.race([printedFingerprint, ended]),
    isUnavailable,

    /** Exit code and error output, to append to an error message. */
    async describeEnd(): Promise<string> {
      const { exitCode, signalCode } = child
      const exit = hasExited(child)
        ? ` Process exited with code ${exitCode} and signal ${signalCode}.`
        : ''
      // The last output may arrive after the exit.
      if (isUnavailable()) await Promise.race([closed, delay(lastOutputMs)])
      return exit + (errorLog.length > 0 ? ` Stderr: ${errorLog.join('\n')}` : '')
    },

    /** Stops collecting error output, but keeps reading it so that the process doesn't block. */
    stopWatching(): void {
      errorLines.close()
      child.stderr.resume()
    },

    /** May be called repeatedly: all callers wait for the same exit. */
    stop(): Promise<void> {
      stopping ??= terminateProcess(child, options.stopGraceMs, logger)
      return stopping
    },
  }
}

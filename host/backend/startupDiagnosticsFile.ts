import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import type { Logger } from '../log'

const prefix = 'qem-serve-startup-'
const filesKept = 20
const stderrLinesKept = 80

export type StartupEventName =
  | 'configuration_error'
  | 'binary_resolve_error'
  | 'spawn_start'
  | 'spawn_success'
  | 'spawn_error'
  | 'fingerprint_received'
  | 'child_exit'
  | 'healthcheck_start'
  | 'healthcheck_fatal_error'
  | 'healthcheck_success'
  | 'healthcheck_timeout'
  | 'fingerprint_wait_start'
  | 'fingerprint_missing'

interface StartupDiagnostics {
  attemptId: string
  startedAt: string
  binaryPath: string | null
  workingDir: string
  httpBaseUrl: string | null
  readinessUrl: string | null
  statusUrl: string | null
  healthUrl: string | null
  /** With the secret redacted. */
  acpUrl: string | null
  pid: number | null
  healthCheckSucceeded: boolean
  childExitCode: number | null
  childExitSignal: string | null
  stderrTail: string[]
  events: {
    name: StartupEventName
    at: string
    elapsedMs: number
    details?: Record<string, unknown>
  }[]
}

export interface StartupRecorder {
  diagnosticsPath: string
  diagnostics: StartupDiagnostics
  record(name: StartupEventName, details?: Record<string, unknown>): void
  addStderrLine(line: string): void
  flush(): void
}

/** Writes a log file about one start of a backend. Null when the folder can't be written to. */
export function createStartupDiagnostics(
  folder: string | undefined,
  workingDir: string,
  logger: Logger,
): StartupRecorder | null {
  if (!folder) return null
  try {
    return createFile(folder, workingDir, logger)
  } catch (error) {
    // Diagnostics are optional: a full disk, for instance, must not prevent the start.
    logger.warn(`No startup diagnostics in ${folder}:`, error)
    return null
  }
}

function createFile(folder: string, workingDir: string, logger: Logger): StartupRecorder {
  mkdirSync(folder, { recursive: true })
  removeOldFiles(folder)

  let started = new Date()
  // Two windows may open in the same millisecond.
  while (existsSync(join(folder, fileName(started)))) started = new Date(started.getTime() + 1)
  const diagnosticsPath = join(folder, fileName(started))
  const diagnostics: StartupDiagnostics = {
    attemptId: fileName(started),
    startedAt: started.toISOString(),
    binaryPath: null,
    workingDir,
    httpBaseUrl: null,
    readinessUrl: null,
    statusUrl: null,
    healthUrl: null,
    acpUrl: null,
    pid: null,
    healthCheckSucceeded: false,
    childExitCode: null,
    childExitSignal: null,
    stderrTail: [],
    events: [],
  }
  const write = () => writeFileSync(diagnosticsPath, `${JSON.stringify(diagnostics, null, 2)}\n`)
  write()

  let writeFailed = false
  const flush = () => {
    try {
      write()
    } catch (error) {
      if (!writeFailed) logger.warn(`Cannot write ${diagnosticsPath}:`, error)
      writeFailed = true
    }
  }
  return {
    diagnosticsPath,
    diagnostics,
    record(name, details) {
      if (name === 'healthcheck_success') diagnostics.healthCheckSucceeded = true
      const now = new Date()
      const elapsedMs = Math.max(0, now.getTime() - started.getTime())
      diagnostics.events.push({ name, at: now.toISOString(), elapsedMs, details })
      flush()
    },
    addStderrLine(line) {
      diagnostics.stderrTail.push(line)
      if (diagnostics.stderrTail.length > stderrLinesKept) diagnostics.stderrTail.shift()
    },
    flush,
  }
}

const fileName = (started: Date) =>
  `${prefix}${started.toISOString().replaceAll(':', '-')}-${process.pid}.json`

function removeOldFiles(folder: string): void {
  const files = readdirSync(folder, { withFileTypes: true })
    .filter(({ name }) => name.startsWith(prefix) && name.endsWith('.json'))
    .filter((entry) => entry.isFile())
    .map(({ name }) => join(folder, name))
    .map((path) => ({ path, changed: statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0 }))
    .sort((a, b) => b.changed - a.changed)
  for (const { path } of files.slice(filesKept)) {
    if (!isOfRunningBackend(path)) rmSync(path, { force: true })
  }
}

/** Keeps these files, because the next start finds the backends of a killed application by them. */
function isOfRunningBackend(path: string): boolean {
  if (!path.endsWith(`-${process.pid}.json`)) return false
  try {
    const notes: StartupDiagnostics = JSON.parse(readFileSync(path, 'utf8'))
    return notes.pid !== null && notes.childExitCode === null && notes.childExitSignal === null
  } catch {
    return false
  }
}

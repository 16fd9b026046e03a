import { setTimeout as delay } from 'node:timers/promises'
import type { StartupEventName } from './startupDiagnosticsFile'

export type ReadinessFetch = (
  url: string,
  init: { signal: AbortSignal },
) => Promise<{ ok: boolean }>

interface ReadinessCheck {
  statusUrl: string
  healthUrl: string
  /** Error output of the process so far. */
  errorLog: readonly string[]
  isProcessUnavailable: () => boolean
  readinessFetch: ReadinessFetch
  onEvent: (name: StartupEventName, details: Record<string, unknown>) => void
  timeoutMs: number
}

/** How long a backend may take to start. */
export const startTimeoutMs = 30_000

const intervalMs = 100
const probeMs = 1000

/** Polls the status address until it answers, the process fails or the timeout passes. */
export async function waitForBackendReadiness(check: ReadinessCheck): Promise<boolean> {
  const { statusUrl, healthUrl, timeoutMs, onEvent } = check
  const details = {
    transport: statusUrl.startsWith('https:') ? 'https' : 'plain-http',
    method: 'GET',
    path: '/status',
    url: statusUrl,
    statusUrl,
    healthUrl,
  }
  onEvent('healthcheck_start', { ...details, timeoutMs, intervalMs })
  // A monotonic clock, because the time of day may be corrected right after sign-in.
  const deadline = performance.now() + timeoutMs
  for (let attempt = 1; performance.now() < deadline; attempt += 1) {
    const reason = check.isProcessUnavailable()
      ? 'process_unavailable'
      : check.errorLog.some(isFatalLine) && 'fatal_stderr'
    if (reason) {
      onEvent('healthcheck_fatal_error', { ...details, attempt, reason })
      return false
    }
    if (await answers(statusUrl, check.readinessFetch)) {
      onEvent('healthcheck_success', { ...details, attempt })
      return true
    }
    await delay(intervalMs)
  }
  onEvent('healthcheck_timeout', { ...details, timeoutMs })
  return false
}

async function answers(url: string, readinessFetch: ReadinessFetch): Promise<boolean> {
  try {
    return (await readinessFetch(url, { signal: AbortSignal.timeout(probeMs) })).ok
  } catch {
    return false
  }
}

/** Whether the backend can't start any more after this line, even if its process keeps running. */
export const isFatalLine = (line: string): boolean =>
  line.includes('panicked at') || line.includes('RUST_BACKTRACE') || /fatal error/i.test(line)

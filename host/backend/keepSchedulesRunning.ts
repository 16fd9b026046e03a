import { homedir } from 'node:os'
import { loadSettings } from '../settings/settings'
import { backendLeases, isStartingBackend, leaseLocalBackend } from './backends'
import { resolveExternalBackend } from './external/resolveExternalBackend'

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
    if (backendLeases.hasRunning() || isStartingBackend() || usesExternalBackend()) return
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

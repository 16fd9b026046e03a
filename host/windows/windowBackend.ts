import { homedir } from 'node:os'
import { app, type BrowserWindow, dialog } from 'electron'
import { restartApplication } from '../app/exitOrRestart'
import { hasOtherWindows } from '../app/lastWindow'
import {
  backendLeases,
  disableExternalBackend,
  leaseExternalBackend,
  leaseLocalBackend,
} from '../backend/backends'
import {
  type ExternalBackendChoice,
  resolveExternalBackend,
} from '../backend/external/resolveExternalBackend'
import type { BackendLease } from '../backend/leases'
import { loadSettings, updateSettings } from '../settings/settings'
import {
  type BackendProblem,
  failedCheck,
  failedLocalStart,
  fingerprintWithoutHttps,
  invalidEnvironment,
  invalidExternalUrl,
  missingRemoteFolder,
  type Remedy,
} from './backendStartFailures'
import { showWhileConnecting } from './connectingNotification'

export interface WindowPlace {
  workingDir: string
  external?: ExternalBackendChoice
}

interface WindowBackend extends WindowPlace {
  lease: BackendLease
  /** Set if the window was opened while the backend was starting. */
  window?: BrowserWindow
}

type OpenWindow = (workingDir: string) => BrowserWindow

/**
 * Gets the backend for a new window: the configured external one, else a new local process. If that
 * fails, the user chooses what to do. Null when no window should open. `openWindow` is only called
 * for a local backend, whose start rarely fails, so that the page can load at the same time. A window
 * with a message is opened without a restart, which would lose the message.
 */
export async function leaseWindowBackend(
  dir?: string,
  openWindow?: OpenWindow,
  hasMessage = false,
): Promise<WindowBackend | null> {
  for (;;) {
    const backend = await tryBackend(dir, openWindow)
    if (!backend || 'lease' in backend) return backend
    if (!applyRemedy(await askForRemedy(backend), hasMessage)) return null
  }
}

async function tryBackend(
  dir: string | undefined,
  openWindow: OpenWindow | undefined,
): Promise<WindowBackend | BackendProblem | null> {
  let external: ExternalBackendChoice | undefined
  try {
    external = resolveExternalBackend(loadSettings(), process.env)
  } catch (error) {
    return invalidEnvironment(error)
  }
  if (!external) return startLocally(dir?.trim() ? dir : homedir(), openWindow)
  const { source, url, certFingerprint } = external
  if (certFingerprint && !(URL.canParse(url) && new URL(url).protocol === 'https:')) {
    return fingerprintWithoutHttps
  }
  const workingDir = external.workingDir?.trim()
  if (!workingDir) return missingRemoteFolder(source)

  const answer = await showWhileConnecting(url, leaseExternalBackend(external))
  if (answer.outcome === 'leased') return { lease: answer.lease, workingDir, external }
  return answer.outcome === 'failed'
    ? failedCheck(source, answer)
    : invalidExternalUrl(source, answer.message)
}

async function startLocally(
  dir: string,
  openWindow: OpenWindow | undefined,
): Promise<WindowBackend | BackendProblem | null> {
  const window = openWindow?.(dir)
  try {
    const leased = await leaseLocalBackend({ dir })
    return leased && { ...leased, window }
  } catch (error) {
    if (window && !window.isDestroyed()) window.destroy()
    return failedLocalStart(error)
  }
}

/** Shows the error without a parent window, so that other windows stay usable. */
async function askForRemedy({ buttons, ...texts }: BackendProblem): Promise<Remedy> {
  const { response } = await dialog.showMessageBox({
    type: 'error',
    ...texts,
    buttons: buttons.map(([label]) => label),
    defaultId: 0,
    cancelId: buttons.length - 1,
  })
  return buttons[response]?.[1] ?? 'giveUp'
}

/** True when opening the window should be tried again. */
function applyRemedy(remedy: Remedy, hasMessage: boolean): boolean {
  switch (remedy) {
    case 'useLocalBackend':
      disableExternalBackend()
      return true
    case 'useWorkspaceFolder':
      updateSettings(({ externalQemd }) => {
        externalQemd.workingDir = '/workspace'
      })
      return true
    case 'restartOnLocalBackend':
      disableExternalBackend()
      if (hasMessage || hasOtherWindows()) return true
      restartApplication()
      return false
    case 'giveUp':
      // In the background, a backend without a window runs the user's schedules.
      if (!hasOtherWindows() && !backendLeases.hasRunning()) app.quit()
      return false
  }
}

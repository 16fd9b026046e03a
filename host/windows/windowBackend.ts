import { homedir } from 'node:os'
import { app, dialog } from 'electron'
import { hasOtherWindows } from '../app/lastWindow'
import { restartApplication } from '../app/leave'
import {
  disableExternalBackend,
  leaseExternalBackend,
  leaseLocalBackend,
} from '../backend/backends'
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
} from './backendProblems'
import { showWhileConnecting } from './connectingNotice'
import { type ExternalBackendChoice, resolveExternalBackend } from './externalBackend'

export interface WindowBackend {
  lease: BackendLease
  workingDir: string
  external?: ExternalBackendChoice
}

/**
 * Gets a new window its backend: the external one in use, else a local process of its own. Where
 * that fails the user chooses how to go on. Answers null when there is to be no window.
 */
export async function leaseWindowBackend(dir?: string): Promise<WindowBackend | null> {
  for (;;) {
    const backend = await tryBackend(dir)
    if (!backend || 'lease' in backend) return backend
    if (!applyRemedy(askForRemedy(backend))) return null
  }
}

async function tryBackend(dir?: string): Promise<WindowBackend | BackendProblem | null> {
  let external: ExternalBackendChoice | undefined
  try {
    external = resolveExternalBackend(loadSettings(), process.env)
  } catch (error) {
    return invalidEnvironment(error)
  }
  if (!external) {
    return leaseLocalBackend({ dir: dir?.trim() ? dir : homedir() }).catch(failedLocalStart)
  }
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

function askForRemedy({ buttons, ...texts }: BackendProblem): Remedy {
  const pressed = dialog.showMessageBoxSync({
    type: 'error',
    ...texts,
    buttons: buttons.map(([label]) => label),
    defaultId: 0,
    cancelId: buttons.length - 1,
  })
  return buttons[pressed]?.[1] ?? 'giveUp'
}

/** Answers whether the window can be tried again. */
function applyRemedy(remedy: Remedy): boolean {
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
      restartApplication()
      return false
    case 'giveUp':
      if (!hasOtherWindows()) app.quit()
      return false
  }
}

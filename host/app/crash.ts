import { app, dialog } from 'electron'
import { broadcast } from '../bridge'
import { errorText } from '../errors'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { countCrashRestarts, restartArguments } from './commandLine'
import { leave, startAfterwards } from './leave'
import { appState } from './state'

const restartLimit = 3
/** A run this long counts as a sound one: the next crash is the first again. */
const soundRunMs = 120_000

let restarts = 0

/** No failure ends the host in silence: every window tells its user first. */
export function handleCrashes(): void {
  restarts = countCrashRestarts(process.argv)
  setTimeout(() => {
    restarts = 0
  }, soundRunMs).unref()

  process.on('uncaughtException', (error) => {
    log.error('Uncaught Exception:', formatError(error))
    broadcastFatalError(error)
    if (!appState.quitting && scheduleCrashRestart()) leave(1)
  })
  process.on('unhandledRejection', (reason) => {
    log.error('Unhandled Rejection:', formatError(reason))
    broadcastFatalError(reason)
  })
}

export function failToStart(error: unknown): void {
  log.error('The application could not start:', formatError(error))
  dialog.showErrorBox('Qem Error', `Failed to create main window: ${error}`)
  app.quit()
}

function broadcastFatalError(error: unknown): void {
  broadcast('fatal-error', errorText(error) || 'An unexpected error occurred')
}

/** Prepares the next start after a crash. Answers whether this process is to end. */
function scheduleCrashRestart(): boolean {
  if (!app.isPackaged || !loadSettings().autoRestartOnCrash) return false
  if (restarts < restartLimit) {
    log.error(`Restarting after crash (${restarts + 1}/${restartLimit})`)
    startAfterwards(restartArguments(process.argv.slice(1), restarts + 1))
  } else {
    dialog.showErrorBox(
      'Qem',
      'Qem has crashed repeatedly and will not restart automatically.\n\nPlease start it again manually. If the problem persists, reinstall or contact support.',
    )
  }
  return true
}

function formatError(error: unknown): string {
  if (error instanceof Error) {
    return `${error.name}: ${error.message}${error.stack ? `\n${error.stack}` : ''}`
  }
  if (typeof error !== 'object' || error === null) return String(error)
  try {
    return JSON.stringify(error, null, 2)
  } catch {
    return String(error)
  }
}

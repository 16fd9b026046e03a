import { app } from 'electron'
import { keepSchedulesRunning } from '../backend/keepSchedulesRunning'
import { log } from '../log'
import { openDefaultChatWindow } from '../windows/bringForward'
import { startDirectory } from './startDirectory'

/** Opens the window for a link or folder. False when that failed. */
type Opening = () => Promise<boolean>

let held: Opening[] | undefined = []
let announceStarted = () => {}

/** Resolves when the first window is open, or was skipped for a launch in the background. */
export const started = new Promise<void>((resolve) => {
  announceStarted = resolve
})

/**
 * Opens a link or folder that the system passed to the application. During start-up this is
 * postponed, and then replaces the default first window.
 */
export function openNowOrFirst(opening: Opening): void {
  if (held) held.push(opening)
  else void opening()
}

export async function openFirstWindow(): Promise<void> {
  const openings = held ?? []
  held = undefined
  const opened = await Promise.all(openings.map((open) => open()))

  if (opened.includes(true)) {
    log.info('[Main] Skipping window creation in appMain - open-url already handled launch')
  } else if (isHiddenLaunch()) {
    log.info('[Main] Skipping window creation in appMain - background launch (hidden)')
    keepSchedulesRunning()
  } else {
    const terminal = { attached: Boolean(process.stdin.isTTY), cwd: process.cwd() }
    await openDefaultChatWindow(startDirectory(process.argv, terminal))
  }
  announceStarted()
}

const isHiddenLaunch = (): boolean =>
  process.argv.includes('--hidden') ||
  (process.platform === 'darwin' && app.getLoginItemSettings().wasOpenedAtLogin)

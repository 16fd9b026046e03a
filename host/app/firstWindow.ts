import { homedir } from 'node:os'
import { app } from 'electron'
import { aqoClient } from '../aqo/register'
import { keepSchedulesRunning, leaseLocalBackend } from '../backend/backends'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { createHiddenWindow } from '../windows/createMainWindow'
import { openDefaultChatWindow } from '../windows/openWindows'
import { startDirectory } from './commandLine'

/** Opens something; answers whether that was possible. */
type Opening = () => Promise<boolean>

let held: Opening[] | undefined = []
let announceStarted = () => {}

/** The first window has been opened, or deliberately left out. */
export const started = new Promise<void>((resolve) => {
  announceStarted = resolve
})

/**
 * Opens what the system asked for. During start-up it waits for the place of the first window, and
 * stands in for it.
 */
export function openNowOrFirst(opening: Opening): void {
  if (held) held.push(opening)
  else void opening()
}

export async function openFirstWindow(): Promise<void> {
  const openings = held ?? []
  held = undefined
  let opened = false
  for (const open of openings) opened = (await open()) || opened

  if (opened) {
    log.info('[Main] Skipping window creation in appMain - open-url already handled launch')
  } else if (isHiddenLaunch()) {
    log.info('[Main] Skipping window creation in appMain - background launch (hidden)')
    keepSchedulesRunning(workInBackground)
  } else {
    const terminal = { attached: Boolean(process.stdin.isTTY), cwd: process.cwd() }
    await openDefaultChatWindow(startDirectory(process.argv, terminal))
  }
  announceStarted()
}

/** Schedules only need a backend, but the watch over Aqo groups lives in the page of a window. */
async function workInBackground(): Promise<void> {
  const isWatching = loadSettings().enableAqoWatch && (await aqoClient.getStatus()).loggedIn
  if (isWatching) await createHiddenWindow()
  else await leaseLocalBackend({ dir: homedir() })
}

const isHiddenLaunch = (): boolean =>
  process.argv.includes('--hidden') ||
  (process.platform === 'darwin' && app.getLoginItemSettings().wasOpenedAtLogin)

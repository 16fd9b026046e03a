import { BrowserWindow, powerSaveBlocker } from 'electron'
import { log } from '../log'
import { loadSettings } from '../settings/settings'

/** The windows whose agents work. */
const working = new WeakSet<BrowserWindow>()
/** How to end each window's wake lock. */
const locks = new Map<BrowserWindow, (reason: string) => void>()

/** Keeps the computer awake while an agent works, if the user wants that. The screen may go dark. */
export function setAgentWorking(window: BrowserWindow, isWorking: boolean): void {
  if (isWorking) working.add(window)
  else working.delete(window)
  refreshWakeLocks()
}

/** Gives each window a wake lock, or takes it back, as its agent's work and the setting demand. */
export function refreshWakeLocks(): void {
  const { enableWakelock } = loadSettings()
  for (const window of BrowserWindow.getAllWindows()) {
    const isWanted = enableWakelock && working.has(window)
    if (isWanted && !locks.has(window)) locks.set(window, lock(window))
    if (!isWanted) locks.get(window)?.(enableWakelock ? '' : ' due to wakelock setting disabled')
  }
}

function lock(window: BrowserWindow): (reason: string) => void {
  const windowId = window.id
  const blocker = powerSaveBlocker.start('prevent-app-suspension')
  const release = (reason: string) => {
    locks.delete(window)
    powerSaveBlocker.stop(blocker)
    log.info(`[Main] Stopped power save blocker ${blocker} for window ${windowId}${reason}`)
  }
  const releaseWithWindow = () => release('')
  window.once('closed', releaseWithWindow)
  return (reason) => {
    window.off('closed', releaseWithWindow)
    release(reason)
  }
}

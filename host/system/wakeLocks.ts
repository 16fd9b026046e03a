import { BrowserWindow, powerSaveBlocker } from 'electron'
import { log } from '../log'
import { loadSettings } from '../settings/settings'

/** Windows whose agent is working. */
const working = new WeakSet<BrowserWindow>()
/** Releases each window's wake lock. */
const locks = new Map<BrowserWindow, (reason: string) => void>()

/** Keeps the computer awake while an agent works, if the user wants that. The screen may sleep. */
export function setAgentWorking(window: BrowserWindow, isWorking: boolean): void {
  if (isWorking) working.add(window)
  else working.delete(window)
  refreshWakeLocks()
}

/** Acquires or releases each window's wake lock, depending on its agent and the setting. */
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

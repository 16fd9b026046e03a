import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout as delay } from 'node:timers/promises'
import { desktopCapturer, systemPreferences } from 'electron'
import { log } from '../log'

const pollMs = 300
const patienceMs = 8000

const screenAccess = () => systemPreferences.getMediaAccessStatus('screen')

/** Only macOS lets its user decide which applications see the screen. */
export const hasScreenAccess = (): boolean =>
  process.platform !== 'darwin' || screenAccess() === 'granted'

/** Asks the user where the system has not done so yet. */
export async function mayRecordScreen(): Promise<boolean> {
  if (hasScreenAccess()) return true
  if (screenAccess() !== 'not-determined') return false
  try {
    // Whoever first looks at the screen makes the system ask.
    await desktopCapturer.getSources({
      types: ['screen'],
      thumbnailSize: { width: 1, height: 1 },
    })
  } catch (error) {
    log.warn(`screen capture permission probe failed: ${error}`)
  }
  for (let waited = 0; waited < patienceMs && !hasScreenAccess(); waited += pollMs) {
    await delay(pollMs)
  }
  return hasScreenAccess()
}

/** The place in the system's settings has moved with macOS 13. */
const settingsPages = [
  'com.apple.settings.PrivacySecurity.extension',
  'com.apple.preference.security',
]

export async function openScreenRecordingSettings(): Promise<boolean> {
  if (process.platform !== 'darwin') return false
  for (const page of settingsPages) {
    if (await opens(`x-apple.systempreferences:${page}?Privacy_ScreenCapture`)) return true
  }
  return false
}

async function opens(address: string): Promise<boolean> {
  try {
    const [code] = await once(spawn('open', [address], { stdio: 'ignore' }), 'exit')
    return code === 0
  } catch {
    return false
  }
}

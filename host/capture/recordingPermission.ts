import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout as delay } from 'node:timers/promises'
import { desktopCapturer, systemPreferences } from 'electron'
import { log } from '../log'

const pollMs = 300
const patienceMs = 8000

/** Only macOS lets its user decide which applications see the screen. */
export const hasScreenAccess = (platform = process.platform): boolean =>
  platform !== 'darwin' || systemPreferences.getMediaAccessStatus('screen') === 'granted'

let hasAsked = false

/**
 * Lets macOS ask the user for the permission. The runtime reports "denied" even when nobody was
 * ever asked, so the first call of each run tries, whatever the state.
 */
export async function mayRecordScreen(platform = process.platform): Promise<boolean> {
  if (hasScreenAccess(platform) || hasAsked) return hasScreenAccess(platform)
  hasAsked = true
  try {
    // The first attempt to capture the screen makes macOS ask.
    await desktopCapturer.getSources({
      types: ['screen'],
      thumbnailSize: { width: 1, height: 1 },
    })
  } catch (error) {
    log.warn(`screen capture permission probe failed: ${error}`)
  }
  for (let waited = 0; waited < patienceMs && !hasScreenAccess(platform); waited += pollMs) {
    await delay(pollMs)
  }
  return hasScreenAccess(platform)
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

import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout as delay } from 'node:timers/promises'
import { desktopCapturer, systemPreferences } from 'electron'
import { log } from '../log'

const pollMs = 300
const timeoutMs = 8000

/** Only macOS has a permission for recording the screen. */
export const hasScreenAccess = (platform = process.platform): boolean =>
  platform !== 'darwin' || systemPreferences.getMediaAccessStatus('screen') === 'granted'

let hasAsked = false

/**
 * Makes macOS ask the user for the permission, once per run. The reported status is no help here:
 * it is "denied" even when the user was never asked.
 */
export async function mayRecordScreen(platform = process.platform): Promise<boolean> {
  if (hasScreenAccess(platform) || hasAsked) return hasScreenAccess(platform)
  hasAsked = true
  try {
    // Capturing the screen triggers the system's question.
    await desktopCapturer.getSources({
      types: ['screen'],
      thumbnailSize: { width: 1, height: 1 },
    })
  } catch (error) {
    log.warn(`screen capture permission probe failed: ${error}`)
  }
  for (let waited = 0; waited < timeoutMs && !hasScreenAccess(platform); waited += pollMs) {
    await delay(pollMs)
  }
  return hasScreenAccess(platform)
}

/** Address of the settings page since macOS 13, then the older one. */
const settingsPages = [
  'com.apple.settings.PrivacySecurity.extension',
  'com.apple.preference.security',
]

export async function openScreenRecordingSettings(): Promise<boolean> {
  if (process.platform !== 'darwin') return false
  for (const page of settingsPages) {
    if (await tryOpen(`x-apple.systempreferences:${page}?Privacy_ScreenCapture`)) return true
  }
  return false
}

async function tryOpen(address: string): Promise<boolean> {
  try {
    const [code] = await once(spawn('open', [address], { stdio: 'ignore' }), 'exit')
    return code === 0
  } catch {
    return false
  }
}

import { shell } from 'electron'
import type { OkOrError } from '../../bridge/records/files'
import { errorText } from '../errors'

const pages: Partial<Record<NodeJS.Platform, string>> = {
  darwin: 'x-apple.systempreferences:com.apple.preference.security?Privacy_LocationServices',
  win32: 'ms-settings:privacy-location',
}

/** Opens the system's settings page for location access. */
export async function openLocationSettings(): Promise<OkOrError> {
  const page = pages[process.platform]
  if (!page) return { ok: false, error: 'unsupported-platform' }
  try {
    await shell.openExternal(page)
    return { ok: true }
  } catch (error) {
    return { ok: false, error: errorText(error) }
  }
}

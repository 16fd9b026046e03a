import { spawn } from 'node:child_process'
import { shell } from 'electron'
import { log } from '../log'
import { findProgram } from './findProgram'

const linuxSettings = {
  'gnome-control-center': 'notifications',
  // The name before and since Plasma 6.
  systemsettings5: 'kcm_notifications',
  systemsettings: 'kcm_notifications',
  'xfce4-settings-manager': '--socket-id=notifications',
}

/** Opens the system's notification settings. False when there are none to open. */
export async function openNotificationsSettings(): Promise<boolean> {
  try {
    switch (process.platform) {
      case 'darwin':
        await shell.openExternal('x-apple.systempreferences:com.apple.preference.notifications')
        return true
      case 'win32':
        await shell.openExternal('ms-settings:notifications')
        return true
      case 'linux':
        return openOnLinux()
      default:
        log.warn(`Opening notification settings is not supported on platform: ${process.platform}`)
        return false
    }
  } catch (error) {
    log.error('Error opening notification settings:', error)
    return false
  }
}

function openOnLinux(): boolean {
  const program = findProgram(Object.keys(linuxSettings) as (keyof typeof linuxSettings)[])
  if (!program) {
    log.warn('Could not find a suitable settings application for Linux')
    return false
  }
  spawn(program, [linuxSettings[program]], { detached: true, stdio: 'ignore' })
    .on('error', (error) => log.error('Error opening notification settings:', error))
    .unref()
  return true
}

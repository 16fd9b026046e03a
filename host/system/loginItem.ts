import { mkdir, rm, writeFile } from 'node:fs/promises'
import { homedir } from 'node:os'
import { dirname, join } from 'node:path'
import { app } from 'electron'
import { log } from '../log'
import { ownAppImage } from './startProgram'

/** Has the system start the application, without a window, when the user signs in. */
export async function setLoginItem(openAtLogin: boolean): Promise<void> {
  if (!app.isPackaged) return
  try {
    if (process.platform !== 'linux') {
      app.setLoginItemSettings({ openAtLogin, args: ['--hidden'] })
      return
    }
    const path = join(homedir(), '.config', 'autostart', 'qem.desktop')
    if (!openAtLogin) {
      await rm(path, { force: true })
      return
    }
    await mkdir(dirname(path), { recursive: true })
    await writeFile(path, autostartEntry(ownAppImage() ?? process.execPath))
  } catch (error) {
    log.error('Failed to update launch-on-startup setting:', error)
  }
}

const autostartEntry = (program: string): string =>
  [
    '[Desktop Entry]',
    'Type=Application',
    'Name=Qem',
    `Exec=${JSON.stringify(program)} --hidden`,
    'X-GNOME-Autostart-enabled=true',
    'Terminal=false',
    '',
  ].join('\n')

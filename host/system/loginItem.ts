import { mkdir, readFile, rm, writeFile } from 'node:fs/promises'
import { homedir } from 'node:os'
import { dirname, join } from 'node:path'
import { app } from 'electron'
import { log } from '../log'
import { ownAppImage } from './startProgram'

const args = ['--hidden']
const entryPath = () => join(homedir(), '.config', 'autostart', 'qem.desktop')

/** Sets whether the system starts the application, without a window, when the user signs in. */
export async function setLoginItem(
  openAtLogin: boolean,
  platform = process.platform,
): Promise<void> {
  if (!app.isPackaged) return
  try {
    if (platform !== 'linux') {
      app.setLoginItemSettings({ openAtLogin, args })
      return
    }
    const path = entryPath()
    if (!openAtLogin) {
      await rm(path, { force: true })
      return
    }
    await mkdir(dirname(path), { recursive: true })
    await writeFile(path, autostartEntry())
  } catch (error) {
    log.error('Failed to update launch-on-startup setting:', error)
  }
}

/**
 * Creates a missing login item at start-up. An existing one is left alone, since the user may have
 * disabled it in the system's settings.
 */
export async function restoreLoginItem(
  openAtLogin: boolean,
  platform = process.platform,
): Promise<void> {
  if (openAtLogin && (await hasLoginItem(platform))) return
  await setLoginItem(openAtLogin, platform)
}

async function hasLoginItem(platform: NodeJS.Platform): Promise<boolean> {
  // macOS reports this state only before the first registration: later, the user has decided.
  if (platform === 'darwin') return app.getLoginItemSettings().status !== 'not-found'
  if (platform === 'win32') return app.getLoginItemSettings({ args }).openAtLogin
  const entry = await readFile(entryPath(), 'utf8').catch(() => '')
  return entry.split('\n').includes(startLine())
}

/** Contains the path of the running program, which changes when an AppImage is moved. */
const startLine = () => `Exec=${JSON.stringify(ownAppImage() ?? process.execPath)} --hidden`

const autostartEntry = (): string =>
  [
    '[Desktop Entry]',
    'Type=Application',
    'Name=Qem',
    startLine(),
    'X-GNOME-Autostart-enabled=true',
    'Terminal=false',
    '',
  ].join('\n')

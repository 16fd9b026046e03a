import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { setLoginItem } from './loginItem'

vi.mock('electron', () => ({ app: { isPackaged: true } }))

test.runIf(process.platform === 'linux')('the system starts the application at login', async () => {
  const home = testFolder()
  vi.stubEnv('HOME', home)
  vi.stubEnv('APPIMAGE', '/home/ann/My Apps/Qem.AppImage')
  vi.stubEnv('APPDIR', dirname(process.execPath))
  const read = () => readFileSync(join(home, '.config/autostart/qem.desktop'), 'utf8')

  await setLoginItem(true)
  expect(read()).toBe(`[Desktop Entry]
Type=Application
Name=Qem
Exec="/home/ann/My Apps/Qem.AppImage" --hidden
X-GNOME-Autostart-enabled=true
Terminal=false
`)
  await setLoginItem(false)
  await setLoginItem(false)
  expect(read).toThrow('ENOENT')
})

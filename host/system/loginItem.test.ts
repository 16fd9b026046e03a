import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { app } from 'electron'
import { beforeEach, expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { restoreLoginItem, setLoginItem } from './loginItem'

vi.mock('electron', () => ({
  app: { isPackaged: true, getLoginItemSettings: vi.fn(), setLoginItemSettings: vi.fn() },
}))

let entry: string
const read = () => readFileSync(entry, 'utf8')

beforeEach(() => {
  const home = testFolder()
  entry = join(home, '.config/autostart/qem.desktop')
  vi.stubEnv('HOME', home)
  vi.stubEnv('APPIMAGE', '/home/ann/My Apps/Qem.AppImage')
  vi.stubEnv('APPDIR', dirname(process.execPath))
})

const onLinux = test.runIf(process.platform === 'linux')

onLinux('the system starts the application at login', async () => {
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

onLinux.each([
  ['stays off when the user has switched it off', '/home/ann/My Apps/Qem.AppImage', true],
  ['follows an AppImage that was moved', '/home/ann/Downloads/Qem.AppImage', false],
])('an existing autostart entry on Linux %s', async (_case, program, isKept) => {
  const old = `[Desktop Entry]\nExec="${program}" --hidden\nHidden=true\n`
  mkdirSync(dirname(entry), { recursive: true })
  writeFileSync(entry, old)
  await restoreLoginItem(true)
  expect(read() === old).toBe(isKept)
})

test.each([
  ['win32', { openAtLogin: true }, 0],
  ['win32', { openAtLogin: false }, 1],
  ['darwin', { openAtLogin: false, status: 'not-found' }, 1],
  ['darwin', { openAtLogin: false, status: 'requires-approval' }, 0],
] as const)('on %s with %o start-up writes %i login items', async (platform, state, written) => {
  vi.mocked(app.setLoginItemSettings).mockClear()
  vi.mocked(app.getLoginItemSettings, { partial: true }).mockReturnValue(state)
  await restoreLoginItem(true, platform)
  expect(app.setLoginItemSettings).toHaveBeenCalledTimes(written)
})

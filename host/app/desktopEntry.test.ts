import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import { installDesktopEntry, openLinksWithEntry } from './desktopEntry'

test.runIf(process.platform === 'linux').each([
  ['/home/ann/Qem-4.0.AppImage', 'Exec=/home/ann/Qem-4.0.AppImage %u'],
  ['/home/ann/My Apps/Qem.AppImage', 'Exec=env "/home/ann/My Apps/Qem.AppImage" %u'],
])('the system can open links with %s', (appImage, command) => {
  const home = testFolder()
  vi.stubEnv('XDG_CONFIG_HOME', home)
  vi.stubEnv('XDG_DATA_HOME', home)
  vi.stubEnv('APPIMAGE', appImage)
  vi.stubEnv('APPDIR', dirname(process.execPath))
  installDesktopEntry()
  const file = join(home, 'applications', 'example.qem.desktop.desktop')
  const lines = readFileSync(file, 'utf8').split('\n')
  expect(lines).toEqual(expect.arrayContaining([command, 'MimeType=x-scheme-handler/qem;']))
})

const hasDesktopTools = spawnSync('xdg-mime', ['--version']).status === 0

test.runIf(hasDesktopTools)('links open with the entry, other files as before', async () => {
  const home = testFolder()
  vi.stubEnv('XDG_CONFIG_HOME', home)
  vi.stubEnv('XDG_DATA_HOME', home)
  mkdirSync(join(home, 'Qem'))
  writeFileSync(join(home, 'mimeapps.list'), '[Default Applications]\ntext/html=firefox.desktop\n')
  installDesktopEntry()
  expect(await openLinksWithEntry()).toBe(true)
  expect(readFileSync(join(home, 'mimeapps.list'), 'utf8').trim().split('\n')).toEqual([
    '[Default Applications]',
    'text/html=firefox.desktop',
    'x-scheme-handler/qem=example.qem.desktop.desktop',
  ])
})

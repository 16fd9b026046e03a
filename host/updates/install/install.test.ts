import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { chmodSync, existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { ownAppImage } from '../../system/startProgram'
import { testFolder } from '../../testFolder'
import type { RunningApplication } from '../application'
import { Updater } from '../updater'
import { Installer } from './installer'
import { planInstall } from './plan'
import { bundleScript } from './scripts'

const mac = '/Applications/Qem.app/Contents/MacOS/Qem'

test.each([
  ['an installer', 'win32', true, 'C:\\Qem\\qem.exe', undefined, 'runInstaller'],
  ['a bundle', 'darwin', true, mac, undefined, 'replaceBundle /Applications/Qem.app'],
  ['a program outside a bundle', 'darwin', true, '/opt/qem/bin/qem', undefined, 'open'],
  ['a development build on macOS', 'darwin', false, mac, undefined, 'open'],
  [
    'an AppImage',
    'linux',
    true,
    '/tmp/.mount/qem',
    '/a/Qem.AppImage',
    'replaceProgram /a/Qem.AppImage',
  ],
  ['a program', 'linux', true, '/opt/qem/qem', undefined, 'replaceProgram /opt/qem/qem'],
  ['a development build on Linux', 'linux', false, '/usr/bin/node', undefined, 'open'],
] as const)('%s is updated by its own way', (_case, platform, packaged, program, appImage, way) => {
  const plan = planInstall('/updates/Qem-5.0.0', { platform, packaged, program, appImage })
  expect(
    Object.values(plan)
      .filter((value) => typeof value === 'string')
      .join(' '),
  ).toBe(way)
})

test('a package of the Linux system never replaces the program', () => {
  const application = { platform: 'linux', packaged: true, program: '/opt/qem/qem' } as const
  expect(planInstall('/updates/qem.deb', application)).toEqual({ kind: 'open' })
})

test('the AppImage of another application is left alone', () => {
  const env = { APPIMAGE: '/a/Terminal.AppImage', APPDIR: '/tmp/.mount_Term' }
  expect(ownAppImage(env, '/opt/qem/qem')).toBe(undefined)
  expect(ownAppImage(env, '/tmp/.mount_Term/qem')).toBe('/a/Terminal.AppImage')
})

/** An installer of a downloaded build, for an application that is the given process. */
function openInstaller(more: Partial<RunningApplication>, version = '5.0.0') {
  const updatesFolder = join(testFolder(), "user's updates")
  mkdirSync(updatesFolder)
  const file = join(updatesFolder, 'Qem.AppImage')
  writeFileSync(file, '#!/bin/sh\necho "new version" > "$0.started"\n')
  const application: RunningApplication = {
    version: '4.0.0',
    packaged: true,
    platform: 'linux',
    arch: 'x64',
    processId: process.pid,
    program: '/opt/qem/qem',
    updatesFolder,
    ...more,
  }
  const updater = new Updater(application, { tell: () => {}, notify: () => {} })
  updater.download.ready = { version, file }
  return { updater, installer: new Installer(updater), file }
}

test('on Linux the new version takes the place of the AppImage and starts after the old one', async () => {
  const appImage = join(testFolder(), 'my Qem.AppImage')
  writeFileSync(appImage, 'old')
  const old = spawn('sleep', ['60'])
  onTestFinished(() => void old.kill())
  const { installer, file } = openInstaller({ appImage, processId: old.pid ?? 0 })

  expect(await installer.install()).toEqual({ success: true, error: null })
  expect(readFileSync(appImage, 'utf8')).toBe(readFileSync(file, 'utf8'))
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(existsSync(`${appImage}.started`)).toBe(false)

  old.kill()
  await once(old, 'exit')
  await vi.waitFor(() => expect(existsSync(`${appImage}.started`)).toBe(true))
})

test('an install that fails changes nothing and can be repeated', async () => {
  const folder = testFolder()
  const appImage = join(folder, 'Qem.AppImage')
  mkdirSync(appImage)
  const { installer, file } = openInstaller({ appImage })
  expect(await installer.install()).toEqual({ success: false, error: expect.any(String) })
  expect(await installer.install()).toEqual({ success: false, error: expect.any(String) })
  expect(readdirSync(folder)).toEqual(['Qem.AppImage'])
  expect(existsSync(file)).toBe(true)
})

test('a build that is no newer than the running version is thrown away', async () => {
  const { installer, file } = openInstaller({}, '4.0.0')
  expect(await installer.install()).toEqual({
    success: false,
    error: 'Staged update 4.0.0 is not newer than 4.0.0; discarded',
  })
  expect(existsSync(file)).toBe(false)
  const error = 'No downloaded update to install'
  expect(await installer.install()).toEqual({ success: false, error })
})

/** Runs the macOS script with stand-ins for the programs that only macOS has. */
function runBundleScript({ copyFails = false, isEmpty = false } = {}) {
  const folder = testFolder()
  const script = join(folder, 'install-update.sh')
  const calls = join(folder, 'calls')
  const ended = spawnSync('true').pid
  writeFileSync(script, bundleScript)
  const program = (name: string, body: string) => {
    const path = join(folder, name)
    writeFileSync(path, `#!/bin/bash\necho "${name} $*" >> '${calls}'\n${body}\n`)
    chmodSync(path, 0o755)
  }
  program('hdiutil', '[ "$1" = attach ] && echo "/dev/disk4s1 Apple_HFS /Volumes/Qem 5"')
  program('find', isEmpty ? '' : 'echo "/Volumes/Qem 5/Qem.app"')
  program('rsync', copyFails ? 'exit 23' : '')
  program('touch', '')
  program('open', '')
  const run = spawnSync(
    'bash',
    [
      '-c',
      `function /usr/bin/rsync { rsync "$@"; }; . "$0" "$@"`,
      script,
      String(ended),
      'a b.dmg',
      '/My Apps/Qem.app',
    ],
    { env: { ...process.env, PATH: `${folder}:${process.env.PATH}` }, encoding: 'utf8' },
  )
  return { status: run.status, calls: readFileSync(calls, 'utf8').trim().split('\n') }
}

const attach = 'hdiutil attach -readonly -nobrowse a b.dmg'
const detach = 'hdiutil detach /Volumes/Qem 5 -force'
const find = 'find /Volumes/Qem 5 -maxdepth 1 -name *.app'
const copy = 'rsync -a --delete /Volumes/Qem 5/Qem.app/ /My Apps/Qem.app/'

test.each([
  [
    'brings the bundle up to date and opens it',
    {},
    0,
    [attach, find, copy, 'touch /My Apps/Qem.app', detach, 'open /My Apps/Qem.app'],
  ],
  [
    'lets go of the disk image when the copy fails',
    { copyFails: true },
    1,
    [attach, find, copy, detach],
  ],
  [
    'copies nothing from an image without an application',
    { isEmpty: true },
    1,
    [attach, find, detach],
  ],
])('the macOS script %s', (_case, fault, status, calls) => {
  expect(runBundleScript(fault)).toEqual({ status, calls })
})

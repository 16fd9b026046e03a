import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { app, shell } from 'electron'
import { expect, onTestFinished, test, vi } from 'vitest'
import { errorText } from '../../errors'
import { ownAppImage } from '../../system/startProgram'
import { testFolder } from '../../testFolder'
import type { RunningApplication } from '../runningApplication'
import { installAndQuit } from '../sharedUpdater'
import { Updater } from '../updater'
import { Installer } from './installer'
import { planInstall } from './planInstall'
import { startInstall } from './startInstall'

/** Windows can't run the shell scripts. */
const onUnix = test.skipIf(process.platform === 'win32')

const mac = '/Applications/Qem.app/Contents/MacOS/Qem'

const appImage = '/a/Qem.AppImage'

test.each([
  ['an installer', 'win32', 'C:\\Qem\\qem.exe', {}, 'runInstaller --updated --force-run'],
  ['a bundle', 'darwin', mac, {}, 'replaceBundle /Applications/Qem.app'],
  ['a bundle on its disk image', 'darwin', mac, { isReadOnly: true }, 'open'],
  ['a program outside a bundle', 'darwin', '/opt/qem/bin/qem', {}, 'open'],
  ['a development build on macOS', 'darwin', mac, { packaged: false }, 'open'],
  ['an AppImage', 'linux', '/tmp/.mount/qem', { appImage }, 'replaceProgram /a/Qem.AppImage'],
  ['a program', 'linux', '/opt/qem/qem', {}, 'replaceProgram /opt/qem/qem'],
  ['a development build on Linux', 'linux', '/usr/bin/node', { packaged: false }, 'open'],
] as const)('%s is updated by its own way', (_case, platform, program, more, way) => {
  const application = { platform, packaged: true, program, isReadOnly: false, ...more }
  const plan = planInstall('/updates/Qem-5.0.0', application)
  expect(Object.values(plan).flat().join(' ')).toBe(way)
})

test('a system package for Linux never replaces the program', () => {
  const program = '/opt/qem/qem'
  const application = { platform: 'linux', packaged: true, program, isReadOnly: false } as const
  expect(planInstall('/updates/qem.deb', application)).toEqual({ kind: 'open' })
})

test('the AppImage of another application is not replaced', () => {
  const env = { APPIMAGE: '/a/Terminal.AppImage', APPDIR: '/tmp/.mount_Term' }
  expect(ownAppImage(env, '/opt/qem/qem')).toBe(undefined)
  expect(ownAppImage(env, '/tmp/.mount_Term/qem')).toBe('/a/Terminal.AppImage')
})

/** Creates an installer with a downloaded build. `more` describes the running application. */
function createInstaller(more: Partial<RunningApplication>, version = '5.0.0') {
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
    isReadOnly: false,
    updatesFolder,
    ...more,
  }
  const updater = new Updater(application, { tell: () => {}, notify: () => {} })
  updater.download.ready = { version, file }
  return { updater, installer: new Installer(updater), file }
}

onUnix('on Linux the new version replaces the AppImage and starts after the old one', async () => {
  const appImage = join(testFolder(), 'my Qem.AppImage')
  writeFileSync(appImage, 'old')
  const old = spawn('sleep', ['60'])
  onTestFinished(() => void old.kill())
  const { installer, file } = createInstaller({ appImage, processId: old.pid ?? 0 })

  expect(await installer.install()).toEqual({ success: true, error: null })
  expect(readFileSync(appImage, 'utf8')).toBe(readFileSync(file, 'utf8'))
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(existsSync(`${appImage}.started`)).toBe(false)

  old.kill()
  await once(old, 'exit')
  await vi.waitFor(() => expect(existsSync(`${appImage}.started`)).toBe(true))
})

test('a failed install changes nothing and can be repeated', async () => {
  const folder = testFolder()
  const appImage = join(folder, 'Qem.AppImage')
  mkdirSync(appImage)
  const { installer, file } = createInstaller({ appImage })
  expect(await installer.install()).toEqual({ success: false, error: expect.any(String) })
  expect(await installer.install()).toEqual({ success: false, error: expect.any(String) })
  expect(readdirSync(folder)).toEqual(['Qem.AppImage'])
  expect(existsSync(file)).toBe(true)
})

test('an update that the user has to install by hand is shown on request, not on quitting', async () => {
  const openPath = vi.spyOn(shell, 'openPath')
  const { installer, file } = createInstaller({
    platform: 'darwin',
    program: mac,
    isReadOnly: true,
  })
  expect(await installer.installOnQuit()).toBe(false)
  expect(openPath).not.toHaveBeenCalled()
  expect(await installer.install()).toMatchObject({ success: true })
  expect(openPath).toHaveBeenCalledWith(file)
})

test('without a download the application does not quit', async () => {
  const quit = vi.spyOn(app, 'quit')
  expect(await installAndQuit()).toMatchObject({ success: false })
  expect(quit).not.toHaveBeenCalled()
})

test('a build that is not newer than the running version is deleted', async () => {
  const { installer, file } = createInstaller({}, '4.0.0')
  expect(await installer.install()).toEqual({
    success: false,
    error: 'Staged update 4.0.0 is not newer than 4.0.0; discarded',
  })
  expect(existsSync(file)).toBe(false)
  const error = 'No downloaded update to install'
  expect(await installer.install()).toEqual({ success: false, error })
})

/**
 * Updates an installed old version on macOS, with stubs for that system's commands. Returns what is
 * there before and after the running application has exited.
 */
async function updateBundle({ programs = {}, disk = 'Qem.app' }) {
  const folder = testFolder()
  const bundle = join(folder, 'My Apps', 'Qem.app')
  const image = join(folder, 'a b.dmg')
  for (const [contents, version] of [
    [join(bundle, 'Contents'), 'old'],
    [join(folder, 'My Apps', '.Qem.app.new'), 'left by an earlier run'],
    [join(folder, 'disk', disk, 'Contents'), 'new'],
  ] as const) {
    mkdirSync(contents, { recursive: true })
    writeFileSync(join(contents, 'version'), version)
  }
  writeFileSync(image, '')
  const standIns = {
    hdiutil: '[ "$1" = attach ] && echo "/dev/disk4s1 Apple_HFS /Volumes/Qem 5"',
    find: `ls -d '${folder}/disk/'*.app`,
    open: `cat "$1/Contents/version" > '${folder}/opened'`,
    ...programs,
  }
  for (const [name, body] of Object.entries(standIns)) {
    writeFileSync(join(folder, name), `#!/bin/bash\n${body}\n`, { mode: 0o755 })
  }
  vi.stubEnv('PATH', `${folder}:${process.env.PATH}`)
  const running = spawn('sleep', ['60'])
  onTestFinished(() => void running.kill())

  const read = (path: string) => (existsSync(path) ? readFileSync(path, 'utf8') : undefined)
  const look = () => ({
    installed: read(join(bundle, 'Contents', 'version')),
    opened: read(join(folder, 'opened')),
    beside: readdirSync(dirname(bundle)).filter((name) => name !== 'Qem.app'),
    inside: readdirSync(bundle),
    hasImage: existsSync(image),
  })
  const install = startInstall({ kind: 'replaceBundle', bundle }, image, running.pid ?? 0)
  const error = await install.then(() => undefined, errorText)
  const before = look()
  running.kill()
  return { error, before, look }
}

onUnix('on macOS the new version is copied before the old one exits, then renamed', async () => {
  const { error, before, look } = await updateBundle({})
  const old = { installed: 'old', opened: undefined, inside: ['Contents'], hasImage: true }
  expect({ error, ...before }).toEqual({ error: undefined, ...old, beside: ['.Qem.app.new'] })
  const updated = { ...old, installed: 'new', opened: 'new', beside: [] }
  await vi.waitFor(() => expect(look()).toEqual(updated), 10_000)
})

onUnix.each([
  [
    'the disk is full',
    { programs: { cp: `mkdir "$3"; echo half > "$3/version"; echo 'No space left' >&2; exit 1` } },
    { error: 'No space left', hasImage: true },
  ],
  [
    'the image holds no application',
    { disk: 'Readme' },
    { error: expect.stringContaining('holds no application'), hasImage: false },
  ],
])('on macOS nothing is changed when %s', async (_case, situation, result) => {
  const { error, before } = await updateBundle(situation)
  const unchanged = { installed: 'old', opened: undefined, beside: [], inside: ['Contents'] }
  expect({ error, ...before }).toEqual({ ...unchanged, ...result })
})

import { execFileSync } from 'node:child_process'
import { chmodSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { afterAll, expect, test, vi } from 'vitest'
import { servePlatform } from '../../../dev/platforms/platform'
import { releaseSite } from '../../../dev/platforms/releases/releaseSite'
import { testFolder } from '../../testFolder'
import { autoInstallTool } from './autoInstall'
import { installTool } from './install'
import type { ToolPlaces } from './places'
import { removeTool } from './remove'
import { readToolStatus } from './status'
import { installOnWindows, removeCommand, replaceCommand } from './windowsTool'

// The developer's own shell may know a `qem`.
vi.mock('../../backend/terminal', () => ({ readTerminal: async () => null }))

/** The tools in these tests are shell scripts, and the installed commands are links. */
const onUnix = test.skipIf(process.platform === 'win32')

const site = await servePlatform(releaseSite, 0)
afterAll(() => site.close())

const release = (query: string) =>
  vi.stubEnv('QEM_RELEASE_MANIFEST', `${site.address}/qem/release.json?${query}`)

function writeTool(path: string, version: string): string {
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(path, `#!/bin/sh\necho "qem ${version}"\n`)
  chmodSync(path, 0o755)
  return path
}

const run = (command: string) => execFileSync(command, ['--version'], { encoding: 'utf8' }).trim()

/** Creates the folders of a computer. `system` stands for /usr/local/bin. */
function createPlaces(more: Partial<ToolPlaces> = {}) {
  const home = testFolder()
  const system = join(home, 'system', 'qem')
  const userCommand = join(home, '.local', 'bin', 'qem')
  vi.stubEnv('PATH', `${dirname(userCommand)}:/usr/bin:/bin`)
  release('version=5.0.0')
  const places: ToolPlaces = {
    platform: 'linux',
    arch: 'x64',
    bundledVanishes: false,
    ownCopy: join(home, 'data', 'cli', 'qem'),
    commands: [system, userCommand],
    userCommand,
    ...more,
  }
  const bundle = (version: string) => {
    places.bundled = writeTool(join(home, 'app', 'bin', 'qem'), version)
    return places.bundled
  }
  return { home, system, userCommand, places, bundle }
}

onUnix('a build without a bundled tool downloads, updates and removes it', async () => {
  const { places, userCommand } = createPlaces()
  expect(await readToolStatus(places)).toEqual({ state: 'dev' })
  expect(await installTool(places)).toEqual({ ok: true, target: userCommand })
  expect(run(userCommand)).toBe('qem 5.0.0')

  release('version=5.1.0')
  expect(await readToolStatus(places)).toEqual({
    state: 'installed',
    target: userCommand,
    source: 'release-download',
    version: '5.0.0',
    latestVersion: '5.1.0',
  })
  expect(await installTool(places)).toEqual({ ok: true, target: userCommand })
  expect(run(userCommand)).toBe('qem 5.1.0')

  // If there is nothing newer, the missing download doesn't matter.
  release('version=5.1.0&fault=missing')
  expect(await installTool(places)).toEqual({ ok: true, target: userCommand })
  expect(await removeTool(places)).toEqual({ ok: true })
  expect(await removeTool(places)).toEqual({ ok: false, error: 'qem command is not installed.' })
})

onUnix('a damaged download leaves the earlier tool as it is', async () => {
  const { places, userCommand } = createPlaces()
  await installTool(places)
  release('version=5.1.0&fault=checksum')
  expect(await installTool(places)).toEqual({
    ok: false,
    error: 'Checksum mismatch — download corrupted.',
  })
  expect(readdirSync(dirname(places.ownCopy))).toEqual(['qem'])
  expect(run(userCommand)).toBe('qem 5.0.0')
})

onUnix('a packaged build links its tool where nothing is in the way', async () => {
  const { places, system, userCommand, bundle } = createPlaces()
  const bundled = bundle('4.0.0')
  writeTool(system, '1.0.0')
  const state = { state: 'not-installed', source: bundled, conflict: system }
  expect(await readToolStatus(places)).toEqual(state)
  await autoInstallTool(places)
  expect(await readToolStatus(places)).toEqual(state)

  expect(await installTool(places)).toEqual({ ok: true, target: userCommand })
  expect(await readToolStatus(places)).toMatchObject({ state: 'installed', target: userCommand })

  rmSync(userCommand)
  writeTool(userCommand, '1.0.0')
  expect(await installTool(places)).toEqual({
    ok: false,
    error: `A different 'qem' already exists at ${system}. Remove it first if you want qem Desktop to manage it.`,
  })
  expect(run(system)).toBe('qem 1.0.0')
})

onUnix('a removed command comes back only when the user installs it again', async () => {
  const { places, system, bundle } = createPlaces()
  bundle('4.0.0')
  await autoInstallTool(places)
  expect(await removeTool(places)).toEqual({ ok: true })
  await autoInstallTool(places)
  expect(await readToolStatus(places)).toMatchObject({ state: 'not-installed' })

  expect(await installTool(places)).toEqual({ ok: true, target: system })
  rmSync(system)
  await autoInstallTool(places)
  expect(run(system)).toBe('qem 4.0.0')
})

onUnix("a command of the user's own is not removed", async () => {
  const { places, system } = createPlaces()
  writeTool(system, '1.0.0')
  const error = "This 'qem' was not installed by qem Desktop."
  expect(await removeTool(places)).toEqual({ ok: false, error })
  expect(run(system)).toBe('qem 1.0.0')
})

onUnix.each([
  { platform: 'win32', arch: 'x64' },
  { platform: 'linux', arch: 'arm64' },
] as const)('no newer command is offered where none can be downloaded: %o', async (computer) => {
  const { places, system, bundle } = createPlaces()
  const bundled = bundle('4.0.0')
  await installTool(places)
  // Windows has a copy instead of a link.
  const commands = [computer.platform === 'win32' ? bundled : system]
  const status = await readToolStatus({ ...places, ...computer, commands })
  expect(status).toMatchObject({ state: 'installed', latestVersion: undefined })
})

onUnix('the tool of an AppImage outlives its mount and follows its updates', async () => {
  const { places, system, bundle } = createPlaces({ bundledVanishes: true })
  const bundled = bundle('4.0.0')
  await autoInstallTool(places)
  rmSync(dirname(bundled), { recursive: true })
  expect(run(system)).toBe('qem 4.0.0')

  bundle('4.1.0')
  await autoInstallTool(places)
  expect(run(system)).toBe('qem 4.1.0')
  bundle('4.0.5')
  await autoInstallTool(places)
  expect(run(system)).toBe('qem 4.1.0')
})

test('inside Flatpak the status offers an alias', async () => {
  const { places } = createPlaces({ flatpakId: 'example.Qem' })
  expect(await readToolStatus(places)).toEqual({
    state: 'flatpak',
    alias: "alias qem='flatpak run example.Qem'",
  })
  const error = 'Not supported inside Flatpak sandbox.'
  expect(await installTool(places)).toEqual({ ok: false, error })
})

test('on Windows a running tool is neither replaced nor reported as removed', async () => {
  const folder = testFolder()
  const tool = writeTool(join(testFolder(), 'qem.exe'), '5.0.0')
  await replaceCommand(tool, folder)
  expect(readFileSync(join(folder, 'qem.exe'))).toEqual(readFileSync(tool))

  // Simulates a running program by a folder, which can't be deleted or replaced as a file either.
  rmSync(join(folder, 'qem.exe'))
  writeTool(join(folder, 'qem.exe', 'lock'), '')
  const error = 'qem.exe appears to be running; close qem terminals and try again.'
  await expect(replaceCommand(tool, folder)).rejects.toThrow(error)
  expect(readdirSync(folder)).toEqual(['qem.exe'])
  await expect(removeCommand(folder)).rejects.toThrow(error)
})

// Linux and macOS have no registry either. On Windows this would change the developer's own.
onUnix('where a company closes the registry, the command does not count as installed', async () => {
  const folder = testFolder()
  const tool = writeTool(join(testFolder(), 'qem.exe'), '5.0.0')
  await expect(installOnWindows(tool, join(folder, 'qem.exe'))).rejects.toThrow('search path')
  expect(readdirSync(folder)).toEqual([])
})

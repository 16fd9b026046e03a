/*
 * Packages the application once and then runs the result as an installed program and as a
 * simulated AppImage. The tests share one temporary folder: the unpacked application in it is only
 * read or started, while tests that need another version or an added tool work on copies. For an
 * AppImage, a shell script copies the application to a new folder at each start, records its
 * process ID and removes the folder at the end. The tests follow restarts through these records,
 * since a restarted application is a different process from the one first launched.
 */
import { execFileSync } from 'node:child_process'
import {
  copyFileSync,
  cpSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeAll, expect, onTestFinished, test } from 'vitest'
import * as buildSettings from '../bridge/buildSettings'
import { createAqoSite } from '../dev/platforms/aqo/aqoSite'
import { servePlatform } from '../dev/platforms/platform'
import { releaseSite } from '../dev/platforms/releases/releaseSite'
import { version as currentVersion } from '../package.json'
import { composerOf, sendMessage } from './harness/chat'
import { developmentAgent } from './harness/developmentAgent'
import { launchQem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

const folder = mkdtempSync(join(tmpdir(), 'qem-package-'))
cleanUpLater({ folder })

const application = join(folder, 'linux-unpacked')
const program = join(application, 'qem')
// Simulates a Flatpak, in which the application doesn't install its command-line tool.
const env = { FLATPAK_ID: 'example.qem.test' }

// On other systems only Electron itself can be packaged.
const isLinux = process.platform === 'linux'
/**
 * Elsewhere than on Linux the tests are reported as skipped, and the setup below returns early for
 * the same reason.
 */
const packaged = test.runIf(isLinux)

beforeAll(() => {
  if (!isLinux) return
  // Runs the packaging script with the same Node that runs the tests, and blocks until it is done.
  // A failing script throws, which fails the setup.
  execFileSync(process.execPath, ['scripts/package.mjs', '--unpacked', folder], {
    env: { ...process.env, QEM_BINARY: developmentAgent(), QEM_RUNTIME: 'chromium' },
  })
})

packaged('the package holds what runs, and nothing that it was made from', () => {
  // Sorted, because the order of directory entries isn't guaranteed and the lists are compared as
  // a whole. An unexpected extra file therefore fails the test too.
  const list = (path: string) => readdirSync(join(application, path)).sort()
  expect(list('')).toEqual(['desktop.cjs', 'qem', 'resources'])
  expect(list('resources')).toEqual(['app', 'bin', 'images', 'sounds'])
  expect(list('resources/bin')).toEqual(['qem'])
  expect(list('resources/app')).toEqual(['host', 'package.json', 'page'])
  expect(list('resources/app/host')).toEqual(['main.cjs', 'preload.cjs'])
  const page = readdirSync(join(application, 'resources/app/page'), { recursive: true })
  // Looks for source maps, TypeScript and Markdown files, and for "test" anywhere in the relative
  // path, folders included.
  expect(page.filter((name) => /\.(map|tsx?|md)$|test/.test(String(name)))).toEqual([])
})

packaged('an installed application answers, comes back after a crash and takes links', async () => {
  const home = join(folder, 'home')
  mkdirSync(home)
  // A packaged application must ignore an .env file in its working directory.
  writeFileSync(join(home, '.env'), 'QEM_BINARY=/no/such/program')
  const qem = await launchQem({ program, home, env })
  const page = await qem.firstPage()
  await composerOf(page).waitFor()
  await sendMessage(page, 'think')
  await page.getByText('I thought about it for a moment: yes.').waitFor()
  const loginItem = readFileSync(join(home, '.config/autostart/qem.desktop'), 'utf8')
  expect(loginItem).toContain(`Exec="${program}" --hidden\n`)

  // The failing process must end with code 1, and a window must then come back without the test
  // starting anything.
  await qem.act('fail', 'Out of order')
  expect(await qem.ended).toBe(1)
  const next = await qem.firstPage()
  await composerOf(next).waitFor()

  // The second process ends with 0 while the link opens in a window of the application that was
  // already running.
  expect(await qem.secondStart(['qem://new-session?prompt=hello'])).toBe(0)
  const linked = await qem.waitForPage((page) => page !== next)
  // Polled, since the window can exist before the prompt from the link is filled in.
  await expect.poll(() => composerOf(linked).inputValue()).toBe('hello')
  expect(await qem.act('windows')).toHaveLength(2)
  await qem.act('quit')
  // The ended promise has already settled with the crash, so it can't tell when the restarted
  // application is gone.
  await expect.poll(() => qem.isRunning()).toBe(false)
})

/** Writes a script that starts an application as an AppImage does, from a new folder each time. */
function writeAppImage(path: string, application: string): void {
  // Each start adds a line with the shell's process ID to a file beside the script. The exit code
  // is kept in a variable because rm would replace it, and the script passes it on after the
  // folder is gone.
  const lines = [
    '#!/bin/sh',
    'echo $$ >> "$0.starts"',
    `export APPIMAGE="$0" APPDIR="$(mktemp -d '${folder}/mount-XXXXXX')"`,
    `cp -r '${application}/.' "$APPDIR"`,
    '"$APPDIR/qem" "$@"',
    'code=$?',
    'rm -r "$APPDIR"',
    'exit $code',
  ]
  writeFileSync(path, lines.join('\n'), { mode: 0o755 })
}

/** Copies the packaged application and changes its version and release site. */
function copyApplication(version: string, site: string): string {
  const copy = join(folder, version)
  cpSync(application, copy, { recursive: true })
  // Fails if the text to be replaced is absent, as replace would then silently leave the copy as
  // it was. Only the first occurrence is changed.
  const change = (name: string, from: string, to: string) => {
    const path = join(copy, 'resources/app', name)
    const text = readFileSync(path, 'utf8')
    expect(text).toContain(from)
    writeFileSync(path, text.replace(from, to))
  }
  change('package.json', `"version": "${currentVersion}"`, `"version": "${version}"`)
  change('host/main.cjs', buildSettings.releaseManifest, site)
  return copy
}

packaged('an AppImage restarts by its own file, and updates itself', async () => {
  const site = await servePlatform(releaseSite, 0)
  onTestFinished(site.close)
  const manifest = `${site.address}/qem/release.json`
  const release = join(folder, 'new build')
  const appImage = join(folder, 'My Qem.AppImage')
  writeAppImage(release, copyApplication('5.1.0', manifest))
  // Tells the release site which version to offer and where its file lies. The path contains a
  // space, so it has to be encoded.
  const query = `?version=5.1.0&build=${encodeURIComponent(release)}`
  writeAppImage(appImage, copyApplication('5.0.0', `${manifest}${query}`))

  const qem = await launchQem({ program: appImage, env })
  const starts = () => readFileSync(`${appImage}.starts`, 'utf8').trim().split('\n').map(Number)
  // Waits until the script has been started the given number of times in total, registers the
  // newest process group for cleanup, and then waits for a single window. For example, nextPage(2)
  // returns the page after the first restart.
  const nextPage = async (count: number) => {
    await expect.poll(starts).toHaveLength(count)
    cleanUpLater({ group: starts().at(-1) ?? 0 })
    await expect.poll(() => qem.pages()).toHaveLength(1)
    return qem.firstPage()
  }
  const first = await qem.firstPage()
  await first.evaluate(() => hostBridge.restartApp())
  expect(await qem.ended).toBe(0)

  const second = await nextPage(2)
  expect(await second.evaluate(() => hostBridge.getVersion())).toBe('5.0.0')
  await second.evaluate(() => hostBridge.checkForUpdates())
  const state = () => second.evaluate(() => hostBridge.getUpdateState())
  // Installing needs a finished download, so the state is polled between the check and the
  // installation.
  await expect.poll(state).toMatchObject({ downloadStatus: 'downloaded' })
  await second.evaluate(() => hostBridge.installUpdate())

  const third = await nextPage(3)
  expect(await third.evaluate(() => hostBridge.getVersion())).toBe('5.1.0')
  await qem.act('quit')
  // Checks all recorded starts, not just the latest. The scripts remove their folders before they
  // exit, so the folder listing below must wait for this.
  await expect.poll(() => starts().some(isRunning)).toBe(false)
  expect(readdirSync(folder).filter((name) => name.startsWith('mount'))).toEqual([])
})

packaged("an AppImage's tools for a platform outlast its mounted folder", async () => {
  const platform = await servePlatform(createAqoSite(), 0)
  onTestFinished(platform.close)
  const withNode = join(folder, 'with-node')
  cpSync(application, withNode, { recursive: true })
  // Puts the Node that runs the tests into the package, which is why the version can be compared
  // with process.version below.
  copyFileSync(process.execPath, join(withNode, 'resources/bin/node'))
  const appImage = join(folder, 'Tools.AppImage')
  writeAppImage(appImage, withNode)

  const qem = await launchQem({ program: appImage, env })
  const page = await qem.firstPage()
  // The function runs in the page and can't see this file's variables, so the address is passed as
  // an argument.
  await page.evaluate(
    (server) => hostBridge.aqoLogin({ server, account: 'partner', password: 'partner' }),
    platform.address,
  )
  const config = join(qem.home, '.config/qem/config.yaml')
  // Picks the paths from configuration lines such as "cmd: /some/folder/node"; the first element
  // of each match, the whole line part, is skipped.
  const toolPrograms = () =>
    [...readFileSync(config, 'utf8').matchAll(/cmd: (.+\/node)$/gm)].map(([, path = '']) => path)
  await expect.poll(toolPrograms).toHaveLength(2)
  await qem.act('quit')
  // When the script has ended, its mounted folder is deleted. A configured path that pointed into
  // it could no longer be executed.
  await qem.ended
  for (const program of toolPrograms())
    expect(execFileSync(program, ['--version'], { encoding: 'utf8' }).trim()).toBe(process.version)
})

/**
 * Signal 0 delivers nothing and only checks that the process can be signalled; kill throws if it
 * can't, which counts as not running.
 */
function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}

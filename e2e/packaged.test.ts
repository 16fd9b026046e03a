import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeAll, expect, test } from 'vitest'
import { composerOf, sendMessage } from './harness/chat'
import { developmentAgent } from './harness/developmentAgent'
import { launchQem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

const folder = mkdtempSync(join(tmpdir(), 'qem-package-'))
cleanUpLater({ folder })

const application = join(folder, 'linux-unpacked')
const program = join(application, 'qem')
// In a sandbox of that kind the application installs no command-line tool on this computer.
const env = { FLATPAK_ID: 'example.qem.test' }

// Elsewhere only Electron itself can be packaged.
const isLinux = process.platform === 'linux'
const packaged = test.runIf(isLinux)

beforeAll(() => {
  if (!isLinux) return
  execFileSync(process.execPath, ['scripts/package.mjs', '--unpacked', folder], {
    env: { ...process.env, QEM_BINARY: developmentAgent(), QEM_RUNTIME: 'chromium' },
  })
})

packaged('the package holds what runs, and nothing that it was made from', () => {
  const list = (path: string) => readdirSync(join(application, path)).sort()
  expect(list('')).toEqual(['desktop.cjs', 'qem', 'resources'])
  expect(list('resources')).toEqual(['app', 'bin', 'images', 'sounds'])
  expect(list('resources/bin')).toEqual(['qem'])
  expect(list('resources/app')).toEqual(['host', 'package.json', 'page'])
  expect(list('resources/app/host')).toEqual(['main.cjs', 'preload.cjs'])
  const page = readdirSync(join(application, 'resources/app/page'), { recursive: true })
  expect(page.filter((name) => /\.(map|tsx?|md)$|test/.test(String(name)))).toEqual([])
})

packaged('an installed application answers, comes back after a crash and takes links', async () => {
  const home = join(folder, 'home')
  mkdirSync(home)
  // What lies in the folder that it is started in doesn't count.
  writeFileSync(join(home, '.env'), 'QEM_BINARY=/no/such/program')
  const qem = await launchQem({ program, home, env })
  const page = await qem.firstPage()
  await composerOf(page).waitFor()
  await sendMessage(page, 'think')
  await page.getByText('I thought about it for a moment: yes.').waitFor()
  const loginItem = readFileSync(join(home, '.config/autostart/qem.desktop'), 'utf8')
  expect(loginItem).toContain(`Exec="${program}" --hidden\n`)

  await qem.act('fail', 'Out of order')
  expect(await qem.ended).toBe(1)
  const next = await qem.firstPage()
  await composerOf(next).waitFor()

  expect(await qem.secondStart(['qem://new-session?prompt=hello'])).toBe(0)
  const linked = await qem.waitForPage((page) => page !== next)
  await expect.poll(() => composerOf(linked).inputValue()).toBe('hello')
  expect(await qem.act('windows')).toHaveLength(2)
  await qem.act('quit')
  await expect.poll(() => qem.isRunning()).toBe(false)
})

packaged('an AppImage restarts by its own file', async () => {
  const appImage = join(folder, 'Qem.AppImage')
  const lines = ['#!/bin/sh', 'echo $$ >> "$0.starts"', `exec '${program}' "$@"`]
  writeFileSync(appImage, lines.join('\n'), { mode: 0o755 })
  const variables = { ...env, APPIMAGE: appImage, APPDIR: application }
  const qem = await launchQem({ program: appImage, env: variables })
  const page = await qem.firstPage()
  await page.evaluate(() => hostBridge.restartApp())
  expect(await qem.ended).toBe(0)

  const starts = () => readFileSync(`${appImage}.starts`, 'utf8').trim().split('\n').map(Number)
  await expect.poll(starts).toHaveLength(2)
  const group = starts()[1] ?? 0
  cleanUpLater({ group })
  await expect.poll(() => qem.act('windows')).toHaveLength(1)
  await qem.act('quit')
  await expect.poll(() => isRunning(group)).toBe(false)
})

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}

import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { composerOf } from './harness/chat'
import { developmentAgent } from './harness/developmentAgent'
import { launchQem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

const folder = mkdtempSync(join(tmpdir(), 'qem-lifetime-'))
cleanUpLater({ folder })

/** Creates a home folder whose settings make the application quit with its last window. */
function homeWithoutTray(): string {
  const userData = join(folder, 'home', '.config', 'Qem')
  mkdirSync(userData, { recursive: true })
  const settings = { closeToTray: false, showMenuBarIcon: false }
  writeFileSync(join(userData, 'settings.json'), JSON.stringify(settings))
  return join(folder, 'home')
}

const busy = join(folder, 'busy')

/** Writes a backend that takes 4.5 seconds to exit as long as the file "busy" exists. */
function writeBackend(): string {
  const program = join(folder, 'backend')
  const lines = `#!${process.execPath}
    const on = process.on
    const end = (act) => () =>
      setTimeout(act, require('node:fs').existsSync(${JSON.stringify(busy)}) ? 4500 : 0)
    process.on = (name, act) => on.call(process, name, name === 'SIGTERM' ? end(act) : act)
    require(${JSON.stringify(developmentAgent())})`
  writeFileSync(program, lines, { mode: 0o755 })
  return program
}

test('without a tray icon, the application quits only with its last window', async () => {
  const qem = await launchQem({
    args: ['--hidden'],
    home: homeWithoutTray(),
    env: { QEM_BINARY: writeBackend() },
  })
  const openLauncher = async (previous?: Page) => {
    const press = () => qem.act('shortcut', 'Control+Alt+I').then(() => true)
    await qem.waitFor('the shortcut', () => press().catch(() => false))
    return qem.waitForPage((page) => page !== previous && page.url().endsWith('#/launcher'))
  }
  const dismissed = await openLauncher()
  await qem.act('blur', '#/launcher')
  expect(await qem.act('windows')).toEqual([])

  const launcher = await openLauncher(dismissed)
  await launcher.getByRole('textbox').fill('Asked from afar')
  await launcher.keyboard.press('Enter').catch(() => undefined)
  const chat = await qem.waitForPage((page) => page.url().includes('#/pair'))
  await chat.getByRole('blockquote').getByText('Asked from afar').waitFor()

  await chat.evaluate(() => hostBridge.createChatWindow({}))
  await qem.waitFor('its backend', () => qem.log().match(/Starting qem serve/g)?.length === 3)
  await qem.act('close', '#/pair')
  const next = await qem.waitForPage((page) => page !== chat)
  await composerOf(next).waitFor()

  // An application that was started hidden must be visible after a restart.
  await next.evaluate(() => hostBridge.restartApp())
  expect(await qem.ended).toBe(0)
  await composerOf(await qem.firstPage()).waitFor()

  // The second start comes while the first run still waits for its backend to exit.
  writeFileSync(busy, '')
  await qem.act('quit')
  expect(await qem.secondStart(['qem://new-session?prompt=Once+more'])).toBe(0)
  rmSync(busy)
  const again = await qem.waitForPage((page) => page.url().includes('#/pair'))
  await expect.poll(() => composerOf(again).inputValue()).toBe('Once more')

  await qem.act('close', '#/pair')
  await expect.poll(() => qem.isRunning()).toBe(false)
})

/*
 * Tests the application's life from start to quit: its windows, the backend process behind each,
 * restarts, links, and settings shared between windows. Several tests replace the backend with a
 * small program that records its start, changes one behaviour and then runs the development agent
 * in the same process. The tests then compare what the pages show with process ids, logs, traced
 * host calls and files on disk. Each test launches its own application, and the helper programs
 * share one temporary folder, so their names must differ.
 */
import { once } from 'node:events'
import {
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  utimesSync,
  writeFileSync,
} from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, onTestFinished, test } from 'vitest'
import { defaultSettings } from '../bridge/settings'
import { encodeRecipe } from '../dev/agent/recipes/links'
import { composerOf } from './harness/chat'
import { developmentAgent } from './harness/developmentAgent'
import { launchQem, type Qem } from './harness/launchQem'

const folder = mkdtempSync(join(tmpdir(), 'qem-start-'))
afterAll(() => rmSync(folder, { recursive: true, force: true }))

/** Writes a backend program that logs its arguments and then runs the development agent. */
function writeBackend(name: string, lines = ''): string {
  const program = join(folder, name)
  // Each start appends one line of JSON to a file beside the program, so several backends can
  // share the record.
  const note = `require('node:fs').appendFileSync(${JSON.stringify(`${program}.starts`)},
    JSON.stringify({ args: process.argv.slice(2).join(' '), secret: process.env.QEM_SERVER__SECRET_KEY }) + '\\n')`
  const agent = `require(${JSON.stringify(developmentAgent())})`
  // The extra lines run before the agent is loaded, so functions they replace on `process` are
  // already in place when the agent uses them. The first line and the mode let the system run the
  // file directly with the current Node.
  writeFileSync(program, `#!${process.execPath}\n${[note, lines, agent].join('\n')}\n`, {
    mode: 0o755,
  })
  return program
}

/** Reads how the windows' backends were started, without the host's single commands. */
const readStarts = (program: string): { args: string; secret: string }[] =>
  readFileSync(`${program}.starts`, 'utf8')
    .split('\n')
    .filter((line) => line.includes('"serve '))
    .map((line) => JSON.parse(line))

const chatPages = (qem: Qem, count: number) =>
  qem.waitFor(`${count} windows`, async () => {
    // An undefined result keeps the wait going until the number of pages is exact.
    const pages = await qem.pages()
    return pages.length === count ? pages : undefined
  })

const visibleWindows = async (qem: Qem) =>
  (await qem.act('windows')).filter(({ visible }) => visible).length

/**
 * Compares raw bytes instead of decoded text, so binary files are searched as well.
 */
function filesWith(text: string, home: string): string[] {
  const files = readdirSync(home, { recursive: true, withFileTypes: true })
  return files
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name))
    .filter((path) => readFileSync(path).includes(text))
}

test('windows opened at once each have a backend, and none outlives the application', async () => {
  // Replaces the agent's SIGTERM listeners with one that does nothing. As Node doesn't exit by
  // default once a listener exists, a polite request can't end this backend, and the application
  // must use a stronger means.
  const backend = writeBackend(
    'deaf',
    `const on = process.on
     process.on = (name, listener) => on.call(process, name, name === 'SIGTERM' ? () => {} : listener)`,
  )
  const qem = await launchQem({ env: { QEM_BINARY: backend, XDG_SESSION_TYPE: 'wayland' } })
  const first = await qem.firstPage()
  await composerOf(first).waitFor()
  // Neither call is awaited, so the second window is requested while the first is still being
  // opened.
  await first.evaluate(() => {
    hostBridge.createChatWindow({})
    hostBridge.createChatWindow({})
  })
  const pages = await chatPages(qem, 3)
  for (const page of pages) await composerOf(page).waitFor()
  await expect.poll(() => visibleWindows(qem)).toBe(3)
  const addresses = await Promise.all(
    pages.map((page) => page.evaluate(() => hostBridge.getAcpUrl())),
  )
  // Three different addresses mean that no two windows share a backend.
  expect(new Set(addresses).size).toBe(3)

  const starts = readStarts(backend)
  const ports = addresses.map((address) => new URL(address ?? '').port)
  // Both lists are sorted because backends may start in another order than the pages are listed.
  expect(starts.map(({ args }) => args).sort()).toEqual(
    ports
      .map(
        (port) =>
          `serve --tls --platform desktop --enable-scheduler --host 127.0.0.1 --port ${port}`,
      )
      .sort(),
  )
  const [secret = ''] = new Set(starts.map(({ secret }) => secret))
  // 64 hexadecimal digits, that is 32 bytes.
  expect(secret).toMatch(/^[0-9a-f]{64}$/)

  expect(qem.backendPids()).toHaveLength(3)
  expect(await qem.quit()).toBe(0)
  // Quitting must have ended even the backends that ignore SIGTERM.
  expect(qem.backendPids()).toEqual([])
  expect(qem.log()).not.toContain(secret)
  expect(filesWith(secret, qem.home)).toEqual([])
})

test('the first window opens before its backend, and waits for no proxy script', async () => {
  // The server accepts requests but never answers, so a browser that asked for the proxy script
  // would be kept waiting. Its requests are recorded to show that there are none.
  const askedByBrowser: string[] = []
  const silent = createServer(({ headers }) => {
    // The host's own requests have no such header.
    if (headers['user-agent']) askedByBrowser.push(headers['user-agent'])
  }).listen(0, '127.0.0.1')
  onTestFinished(() => void silent.close())
  await once(silent, 'listening')
  const { port } = silent.address() as AddressInfo
  const start = join(folder, 'start')
  // This backend blocks until the file `start` exists. The shared value stays 0, so each
  // `Atomics.wait` sleeps its full 50 ms before the next look, without using the processor.
  const backend = writeBackend(
    'slow',
    `const pause = new Int32Array(new SharedArrayBuffer(4))
     while (!require('node:fs').existsSync(${JSON.stringify(start)})) Atomics.wait(pause, 0, 0, 50)`,
  )
  const auto_proxy = `http://127.0.0.1:${port}/proxy.pac`
  const qem = await launchQem({ env: { QEM_BINARY: backend, auto_proxy } })
  const page = await qem.firstPage()
  await expect.poll(() => visibleWindows(qem)).toBe(1)
  // The window is visible and shows its loading text while the backend is still held back.
  await page.getByText('Loading…').first().waitFor()
  // Creating the file lets the backend go on, and only then can the composer appear.
  writeFileSync(start, '')
  await composerOf(page).waitFor()
  expect(askedByBrowser).toEqual([])
  await qem.quit()
})

test('`npm start` reloads edited pages, prints their errors once, restarts, and ends with all it started', async () => {
  const qem = await launchQem({ throughNpm: true })
  const page = await qem.firstPage()
  await composerOf(page).waitFor()
  // Thrown from a timer, the error goes unhandled in the page; thrown directly, it would only
  // reject this call.
  await page.evaluate(() => {
    setTimeout(() => {
      throw new Error('Out of order')
    })
  })
  await qem.waitFor('the error', () => qem.log().includes('[Unhandled error] Error: Out of order'))
  expect(qem.log()).not.toContain('GLOBAL ERROR')

  // The wait begins before the file is touched, so that a quick reload isn't missed.
  const reload = page.waitForEvent('domcontentloaded')
  // Only the file's times change, which is enough to trigger the reload and leaves the source as
  // it was.
  utimesSync('page/chat/composer/drafts.ts', new Date(), new Date())
  await reload
  await composerOf(page).waitFor()
  // The reloaded page goes on with its backend instead of getting a second one.
  expect(qem.backendPids()).toHaveLength(1)

  const closed = page.waitForEvent('close')
  await page.evaluate(() => hostBridge.restartApp())
  await closed
  const restarted = await qem.firstPage()
  await restarted.locator('#root').waitFor({ state: 'attached' })
  await qem.quit()
  await expect.poll(() => qem.isRunning()).toBe(false)
})

test('a backend with a wrong certificate fingerprint is stopped, and so is the start', async () => {
  // Alters the fingerprint as the agent prints it: 'FINGERPRINT=3F' becomes 'FINGERPRINT=XX'. X is
  // no hexadecimal digit, so the result can't match any real certificate.
  const backend = writeBackend(
    'impostor',
    `const write = process.stdout.write
     process.stdout.write = (text, ...more) =>
       write.call(process.stdout, String(text).replace(/FINGERPRINT=../, 'FINGERPRINT=XX'), ...more)`,
  )
  const qem = await launchQem({ env: { QEM_BINARY: backend } })
  // The application ends by itself after the error dialog; the test never asks it to quit.
  expect(await qem.ended).toBe(0)
  expect(qem.trace()).toContainEqual({
    call: 'dialog.showMessageBox',
    args: [
      expect.objectContaining({
        title: 'Qem Failed to Start',
        detail: expect.stringContaining('fingerprint did not match readiness probe'),
      }),
    ],
  })
  expect(qem.backendPids()).toEqual([])
})

test('a restart leaves no backend behind; a killed backend is reported, without reconnects', async () => {
  const qem = await launchQem()
  const old = await qem.firstPage()
  await composerOf(old).waitFor()
  const [oldBackend] = qem.backendPids()
  await old.evaluate(() => hostBridge.restartApp())
  // The first process ends on a restart, and the page fetched next belongs to its successor.
  expect(await qem.ended).toBe(0)
  const page = await qem.firstPage()
  const [backend = 0, ...others] = qem.backendPids()
  // Neither the old backend nor a second new one may be running.
  expect([backend, ...others]).not.toContain(oldBackend)
  expect(others).toEqual([])

  // The reload after the installation makes the page set its timers on the controlled clock, which
  // is moved forward below.
  await page.clock.install()
  await page.reload()
  await composerOf(page).fill('slow')
  await composerOf(page).press('Enter')
  // Waits until the answer is under way, so that the backend is killed in the middle of a turn.
  await page.getByText('Line 2 of 20').filter({ visible: true }).waitFor()
  let attempts = 0
  // Attached after the page has connected, so it counts only new attempts.
  page.on('websocket', () => {
    attempts += 1
  })
  process.kill(backend, 'SIGKILL')
  await page.getByText('Qem no longer responds in this window.').first().waitFor()
  // Ten minutes would bring any delayed reconnect due; the real second after it gives a socket
  // time to open.
  await page.clock.fastForward('10:00')
  await page.waitForTimeout(1000)
  expect(attempts).toBe(0)
  await qem.act('quit')
  await expect.poll(() => qem.isRunning()).toBe(false)
})

test('a link opens one window, whether the application runs or not, and sends nothing', async () => {
  const recipe = {
    version: '1.0.0',
    title: 'Greeter',
    description: 'Greets',
    prompt: 'Good morning',
  }
  // Here the link is an argument of the first start; further down another link goes to the
  // application while it runs.
  const qem = await launchQem({
    args: [`qem://recipe?config=${encodeRecipe(recipe)}`],
    env: { XDG_SESSION_TYPE: 'wayland' },
  })
  const first = await qem.firstPage()
  await first.getByText('Greeter').waitFor()
  await expect.poll(() => visibleWindows(qem)).toBe(1)

  const prompt = `First run ls\n${'\nhello'.repeat(60)}`
  // The prompt's only empty line, after 'ls', grows to 60 line breaks, which could push the rest
  // out of sight. The composer is expected to show the prompt with the gap closed again.
  const withGap = prompt.replace('\n\n', '\n'.repeat(60))
  const link = `qem://new-session?prompt=${encodeURIComponent(withGap)}`
  // The second process exits with 0, and the new window opens in the application that was already
  // running.
  expect(await qem.secondStart([link])).toBe(0)
  const page = await qem.waitForPage((page) => page !== first)
  await expect.poll(() => composerOf(page).inputValue()).toBe(prompt)
  // Leaves time for a late change or an automatic sending to show up.
  await page.waitForTimeout(1000)
  expect(await composerOf(page).inputValue()).toBe(prompt)
  expect(await composerOf(page).evaluate((box) => box.scrollTop)).toBe(0)

  // Even after a reload, Enter only shows the rest of a text that the user hasn't read yet.
  await page.reload()
  await composerOf(page).click()
  await page.waitForTimeout(1000)
  await page.keyboard.press('Enter')
  // Enter scrolled the box instead of sending: the text is unchanged and no message has appeared.
  await expect.poll(() => composerOf(page).evaluate((box) => box.scrollTop)).toBeGreaterThan(0)
  expect(await composerOf(page).inputValue()).toBe(prompt)
  expect(await page.getByTestId('message-container').count()).toBe(0)
  // One window from the first start and one from the link.
  expect(await visibleWindows(qem)).toBe(2)
  expect(await qem.quit()).toBe(0)
})

test('a theme chosen in one window applies to all, and no setting is lost', async () => {
  const home = join(folder, 'home')
  const settingsFile = join(home, '.config', 'Qem', 'settings.json')
  mkdirSync(join(settingsFile, '..'), { recursive: true })
  // A settings file with a key that the application doesn't know and without most of the usual
  // ones.
  writeFileSync(settingsFile, JSON.stringify({ fromTheFuture: [1], useSystemTheme: false }))
  const qem = await launchQem({ home })
  const first = await qem.firstPage()
  await composerOf(first).waitFor()
  await first.evaluate(() => hostBridge.createChatWindow({}))
  const other = await qem.waitForPage((page) => page !== first)
  await composerOf(other).waitFor()
  const theme = () => other.evaluate(() => document.documentElement.dataset.theme)
  await expect.poll(theme).toBe('light')

  await first.evaluate(async () => {
    await hostBridge.setSetting('theme', 'dark')
    hostBridge.broadcastThemeChange({ mode: 'dark', useSystemTheme: false, theme: 'dark' })
    await hostBridge.setSetting('externalQemd', { enabled: false, url: '', secret: 'open sesame' })
  })
  await expect.poll(theme).toBe('dark')
  // The other window can read the value back, so it was kept, although no file may contain it as
  // plain text.
  expect(await other.evaluate(() => hostBridge.getSetting('externalQemd'))).toMatchObject({
    secret: 'open sesame',
  })
  // The file is read after the quit, so writes still under way can't be missed.
  expect(await qem.quit()).toBe(0)
  const stored = JSON.parse(readFileSync(settingsFile, 'utf8'))
  expect(stored).toMatchObject({ fromTheFuture: [1], theme: 'dark' })
  // The missing settings have been filled in from the defaults, and the unknown key is still
  // there.
  expect(Object.keys(stored).sort()).toEqual(
    [...Object.keys(defaultSettings), 'fromTheFuture'].sort(),
  )
  expect(filesWith('open sesame', home)).toEqual([])
})

import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { hoxSite } from '../dev/platforms/hox/hoxSite'
import { servePlatform } from '../dev/platforms/platform'
import { openHome } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

const dataFolder = mkdtempSync(join(tmpdir(), 'qem-data-'))
const sessionsFolder = join(dataFolder, 'sessions')
mkdirSync(sessionsFolder)
let qem: Qem
let page: Page

beforeAll(async () => {
  qem = await launchQem({ env: { QEM_PATH_ROOT: dataFolder } })
  page = await qem.firstPage()
  await textBox().waitFor()
})

afterAll(async () => {
  await qem.quit()
  rmSync(dataFolder, { recursive: true, force: true })
})

const textBox = () => page.getByRole('textbox')
const windowCount = async () => (await qem.act('windows')).length

const sessionIds = () =>
  readdirSync(sessionsFolder).flatMap((name) => name.match(/(.+)\.json$/)?.[1] ?? [])

/** Ids of the chats that the page keeps open, visible or hidden. */
const openChats = () =>
  page
    .locator('[data-session-id]')
    .evaluateAll((chats) => chats.map((chat) => chat.getAttribute('data-session-id')))

async function startChat(text: string): Promise<string> {
  const before = page.url()
  await textBox().fill(text)
  await textBox().press('Enter')
  await page.waitForURL((url) => url.href !== before && url.href.includes('resumeSessionId'))
  await page.locator('[data-session-id]:not([hidden])').getByText(text).first().waitFor()
  return new URLSearchParams(page.url().split('?')[1]).get('resumeSessionId') ?? ''
}

test('the ten newest chats stay open, and one goes on while the settings are shown', async () => {
  const ids: string[] = []
  for (let chat = 1; chat <= 10; chat++) {
    ids.push(await startChat(`Chat ${chat}`))
    await openHome(page)
  }
  ids.push(await startChat('slow'))
  await page.getByText('Line 2 of 20').waitFor()
  expect(await openChats()).toEqual(ids.slice(1))

  await page.getByRole('button', { name: 'Settings' }).press('Enter')
  await page.getByRole('tab', { name: 'Models' }).press('ArrowDown')
  await page.getByRole('heading', { name: 'Chat' }).waitFor()
  const history = () => readFileSync(join(sessionsFolder, `${ids[10]}.jsonl`), 'utf8')
  // The usage record is the last one of a turn.
  await expect.poll(history).toContain('"usage"')
  await page.keyboard.press('Escape')
  await page.getByText('Line 20 of 20').waitFor()
  const lines = await page.getByText(/^Line \d+ of 20/).allInnerTexts()
  expect(lines).toEqual(
    Array.from({ length: 20 }, (_, line) => `Line ${line + 1} of 20 comes slowly.`),
  )
  await page.evaluate(() => {
    location.hash = '#/configure-providers'
  })
  await page.getByTestId('provider-search-input').waitFor()
  expect(await openChats()).toEqual(ids.slice(1))
})

/** Runs `add`. Returns the number of user messages in each session that it created. */
async function addedSessions(add: () => Promise<void>) {
  const before = sessionIds()
  await add()
  const added = sessionIds().filter((id) => !before.includes(id))
  return added.map((id) => {
    const history = readFileSync(join(sessionsFolder, `${id}.jsonl`), 'utf8')
    return history.match(/"user_message_chunk"/g)?.length
  })
}

test('of two questions asked at once, only the first reaches the open chat window', async () => {
  await page.keyboard.press('Control+n')
  const other = await qem.waitForPage((other) => other !== page)
  const added = await addedSessions(async () => {
    await other.evaluate(() => {
      hostBridge.createChatWindow({ query: 'First question' })
      hostBridge.createChatWindow({ query: 'Second question' })
    })
    await page.getByRole('blockquote').getByText('First question').waitFor()
    await page.waitForTimeout(1000)
  })
  expect(added).toEqual([1])
})

test('the quick launcher sends its text to the open chat window and closes', async () => {
  const before = await windowCount()
  const added = await addedSessions(async () => {
    await qem.act('shortcut', 'Control+Alt+I')
    const launcher = await qem.waitForPage((page) => page.url().endsWith('#/launcher'))
    await launcher.getByRole('textbox').fill('  Asked from afar')
    // The window may close before the key is released.
    await launcher.keyboard.press('Enter').catch(() => undefined)
    await page.getByRole('blockquote').getByText('Asked from afar').waitFor()
  })
  expect(added).toEqual([1])
  await expect.poll(windowCount).toBe(before)
})

test('switching to a site fails until the site accepts the secret', async () => {
  const site = await servePlatform(hoxSite, 0)
  const store = (secret: string) =>
    page.evaluate(
      ([url, secret]) => hostBridge.setSetting('externalQemd', { enabled: false, url, secret }),
      [`${site.address}/qem`, secret] as const,
    )
  const stored = () => page.evaluate(() => hostBridge.getSetting('externalQemd'))

  await store('outdated')
  const before = await stored()
  await page.getByTestId('app-mode-hox').click()
  await page.getByText('rejected the stored secret (HTTP 401)').waitFor()
  expect(await stored()).toEqual(before)

  await store('partner')
  await page.getByTestId('app-mode-hox').click()
  const dialog = page.getByRole('dialog', { name: 'Restart required' })
  await dialog.waitFor()
  expect(await stored()).toEqual({ ...before, secret: 'partner', enabled: true })
  await page.getByRole('button', { name: 'Later' }).click()
  await dialog.waitFor({ state: 'detached' })
  site.close()
})

test('the sidebar keeps the width that its edge was moved to, by mouse or by keyboard', async () => {
  const edge = page.getByRole('separator')
  const width = () => edge.getAttribute('aria-valuenow')
  const place = await edge.boundingBox()
  await page.mouse.move(place?.x ?? 0, 300)
  await page.mouse.down()
  await page.mouse.move((place?.x ?? 0) + 300, 700)
  await page.mouse.up()
  expect(await width()).toBe('400')
  await edge.press('ArrowLeft')
  await page.reload()
  await edge.waitFor()
  expect(await width()).toBe('384')
})

import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'
import { storeSessions } from './harness/storedSessions'

const home = mkdtempSync(join(tmpdir(), 'qem-languages-'))
cleanUpLater({ folder: home })

let qem: Qem
let page: Page

beforeAll(async () => {
  const at = new Date(2024, 2, 5, 12)
  storeSessions(
    home,
    ['one', 'two', 'three'].map((id) => ({ id, at })),
  )
  qem = await launchQem({ home, env: { QEM_LOCALE: 'pt_BR' } })
  page = await qem.firstPage()
  await composerOf(page).waitFor()
})
afterAll(() => qem.quit())

const languageOf = (page: Page) => page.evaluate(() => document.documentElement.lang)

/** Reloads a page. Returns the locales of the catalogues that it fetches. */
async function cataloguesOf(page: Page): Promise<string[]> {
  const found: string[] = []
  const note = (url: string) => {
    const [, locale] = url.match(/\/assets\/([a-z]{2}(?:-[A-Z]{2})?)-[^/]*\.js$/) ?? []
    if (locale) found.push(locale)
  }
  page.on('request', (request) => note(request.url()))
  await page.reload()
  await composerOf(page).waitFor()
  return found
}

test("by default the system's language is used, and no other one is loaded", async () => {
  expect(await languageOf(page)).toBe('pt-BR')
  expect(await cataloguesOf(page)).toEqual(['pt'])
  await page.getByRole('heading', { name: /^(Bom dia|Boa tarde|Boa noite)$/ }).waitFor()
})

test("the chosen language overrides the system's, with its dates, numbers and plurals", async () => {
  await page.evaluate(() => hostBridge.setSetting('language', 'ru'))
  await page.evaluate(() => hostBridge.reloadApp())
  await page.waitForFunction(() => document.documentElement.lang === 'ru')

  await page.getByTestId('nav-icon-sessions').click()
  await page.getByRole('article').getByText('05.03.2024').nth(2).waitFor()
  await page.getByRole('button', { name: 'Выбрать', exact: true }).click()
  await page.getByRole('button', { name: 'Выбрать все', exact: true }).click()
  await page.getByRole('button', { name: 'Удалить сеансы' }).click()
  await page.getByText('Удалить 3 сеанса?').waitFor()
  await page.keyboard.press('Escape')

  await page.evaluate(() => {
    location.hash = '#/settings'
  })
  await page.getByPlaceholder('например, 1000000').fill('1000000')
  await page.keyboard.press('Enter')
  await page.getByText('1\u00a0000\u00a0000').waitFor()
})

test('an untranslated language falls back on English, which needs no catalogue', async () => {
  const other = await launchQem({ env: { QEM_LOCALE: 'xx_YY' } })
  const window = await other.firstPage()
  await composerOf(window).waitFor()
  expect(await languageOf(window)).toMatch(/^en/)
  expect(await cataloguesOf(window)).toEqual([])
  await window.getByRole('heading', { name: /^Good / }).waitFor()
  expect(await other.quit()).toBe(0)
})

/*
 * Changes settings through the user interface and checks what reaches the settings file, the
 * agent's configuration, the other windows and the running application. The tests share one
 * application and its first page, so stored settings and open views carry over from one test to
 * the next. Values are polled where the application writes them some time after the key press or
 * click.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf, openHome } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
let page: Page

beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
  await composerOf(page).waitFor()
})
afterAll(() => qem.quit())

const openTab = async (name: string) => {
  await page.evaluate(() => {
    // Changing only the hash switches the view without loading the page again, so the page keeps
    // its state.
    location.hash = '#/settings'
  })
  await page.getByRole('tab', { name }).click()
}
/**
 * Reads the file anew at each call, so a poll sees the latest content.
 */
const stored = () => JSON.parse(readFileSync(join(qem.userData, 'settings.json'), 'utf8'))
const configuration = () => readFileSync(join(qem.home, '.config', 'qem', 'config.yaml'), 'utf8')

const secondWindow = async () => {
  await page.evaluate(() => hostBridge.createChatWindow())
  // The first page may have the same address, so it is excluded by identity.
  const other = await qem.waitForPage(
    (candidate) => candidate !== page && candidate.url().endsWith('#/?'),
  )
  await composerOf(other).waitFor()
  return other
}

test('a number is stored when its field is left, also by leaving the settings', async () => {
  await openTab('App')
  await page.getByLabel('Threshold %').fill('85.5')
  await page.keyboard.press('Tab')
  // The field takes a percentage and the file a fraction: 85.5 / 100 = 0.855.
  await expect.poll(configuration).toContain('QEM_AUTO_COMPACT_THRESHOLD: 0.855')

  await page.getByLabel('Turns', { exact: true }).fill('20000')
  // The field still has the focus here, so its value must be stored as the view closes.
  await page.keyboard.press('Escape')
  await composerOf(page).waitFor()
  // 20000 is above the limit and is stored as 10000.
  await expect.poll(configuration).toContain('QEM_MAX_TURNS: 10000')
  expect(configuration()).not.toContain('QEM_STOP_HOOK_BLOCK_CAP')
})

test('a shortcut moves to another action after a confirmation, and works at once', async () => {
  await openTab('Keyboard')
  // The exact name keeps 'Find' from also matching the rows 'Find Next' and 'Find Previous'.
  const row = (name: string) =>
    page.getByRole('listitem').filter({ has: page.getByRole('heading', { name, exact: true }) })
  await row('Find').getByRole('button', { name: 'Change' }).click()
  await page.keyboard.press('Control+g')
  await page.getByText('This shortcut is already used by Find Next.').waitFor()

  const save = page.getByRole('button', { name: 'Save' })
  await save.click()
  await expect
    .poll(() => qem.trace().filter(({ call }) => call === 'dialog.showMessageBox').length)
    .toBe(1)
  // No answer has been prepared for the dialog yet, so nothing is reassigned and the row stays in
  // editing.
  expect(await save.isVisible()).toBe(true)
  qem.answer('Shortcut Conflict', 'Reassign Shortcut')
  await save.click()
  await row('Find Next').getByText('Disabled').waitFor()
  // Only the action that had Control+G loses its shortcut; the variant with Shift is another
  // combination and stays.
  expect(stored().keyboardShortcuts).toMatchObject({
    find: 'CommandOrControl+G',
    findNext: null,
    findPrevious: 'CommandOrControl+Shift+G',
  })

  await row('Quick Launcher').getByRole('button', { name: 'Change' }).click()
  await page.keyboard.press('Control+Alt+k')
  await save.click()
  await expect.poll(() => stored().keyboardShortcuts.quickLauncher).toBe('CommandOrControl+Alt+K')
  // The rejection becomes a value to compare: this combination isn't accepted, while the one just
  // saved works without a restart.
  expect(await qem.act('shortcut', 'Control+Alt+I').catch(() => 'refused')).toBe('refused')
  await qem.act('shortcut', 'Control+Alt+K')
  const launcher = await qem.waitForPage((candidate) => candidate.url().endsWith('#/launcher'))
  // The launcher may close while the key is still being pressed, and the error from that doesn't
  // matter here.
  await launcher.keyboard.press('Escape').catch(() => undefined)
})

test('saving a memory keeps what the agent wrote meanwhile; a token gets into no file or log', async () => {
  const notes = join(qem.home, '.config', 'qem', 'memory', 'notes.txt')
  mkdirSync(dirname(notes), { recursive: true })
  writeFileSync(notes, '# a\none\n\ntwo\n')
  await openTab('Chat')
  await page.getByTestId('memory-category-g:notes').click()
  await page.getByRole('button', { name: 'Edit', exact: true }).first().click()
  await page.getByTestId('memory-editor-g:notes:0').fill('ONE')
  // Plays the agent, which puts a new entry first while the editor is open. The edited entry
  // thereby moves from position 0 to 1.
  writeFileSync(notes, 'zero\n\n# a\none\n\ntwo\n')
  await page.getByRole('button', { name: 'Save' }).click()
  // The first attempt notices the changed file and writes nothing over it.
  await page.getByText(/^Could not save/).waitFor()
  await page.getByRole('button', { name: 'Save' }).click()
  // The second attempt replaces 'one' in its new position and keeps 'zero'; saving by the old
  // position would have overwritten the agent's entry.
  await expect.poll(() => readFileSync(notes, 'utf8')).toBe('zero\n\n# a\nONE\n\ntwo\n\n')

  await page.getByRole('button', { name: 'Advanced settings' }).click()
  await page.getByLabel('ASR token').fill('sesame')
  // Leaving the tab is what stores the token.
  await page.getByRole('tab', { name: 'App' }).click()
  const readToken = () =>
    page.evaluate(async () => (await hostBridge.getSetting('kestroVoice')).asrToken)
  // Shows that the application holds the token; otherwise its absence from the files would prove
  // nothing.
  await expect.poll(readToken).toBe('sesame')
  const files = readdirSync(qem.userData, { recursive: true, withFileTypes: true })
    .filter((file) => file.isFile() && /\.(json|log)$/.test(file.name))
    .map(({ parentPath, name }) => readFileSync(join(parentPath, name), 'utf8'))
  expect([...files, qem.log()].join('')).not.toContain('sesame')
})

test('a theme shows in every window, a language only where it was chosen, and nothing is lost', async () => {
  const other = await secondWindow()
  // The test before leaves the settings open, and the draft needs the composer.
  await openHome(page)
  await composerOf(page).fill('An idea for later')
  await openTab('App')
  await page.getByTestId('aura-mode-button').click()
  await other.waitForFunction(() => document.documentElement.dataset.theme === 'aura')

  await page.getByRole('button', { name: 'Language' }).click()
  await page.getByRole('menuitemradio', { name: 'French' }).click()
  await page.waitForFunction(() => document.documentElement.lang === 'fr')
  // By now the first window is in French, so a language sent to every window would have had its
  // chance to show here.
  expect(await other.evaluate(() => document.documentElement.lang)).not.toBe('fr')
  // The menu is in sight again, to correct a wrong choice.
  const menu = await page.getByRole('button', { name: 'Langue' }).boundingBox()
  expect(menu?.y).toBeLessThan(await page.evaluate(() => innerHeight))
  await page.keyboard.press('Escape')
  await composerOf(page).waitFor()
  // The draft has outlived the visit to the settings and the change of language.
  expect(await composerOf(page).inputValue()).toBe('An idea for later')
  expect(stored()).toMatchObject({ theme: 'aura', useSystemTheme: false, language: 'fr' })
})

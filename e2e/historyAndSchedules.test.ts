/*
 * Drives one running application through its history and its schedules, partly by mouse and partly
 * by keyboard. The tests share the application, its page and a home folder that is filled before
 * the launch, and they run in order: the second one starts in the list that the first one leaves
 * open. Files in the home folder and answers prepared with `qem.answer` stand in for what a user
 * would choose in native dialogs.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answer } from './harness/answer'
import { composerOf, openHome, sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'
import { storeSessions } from './harness/storedSessions'

/**
 * Made here because the sessions must be stored before the application starts. `launchQem` doesn't
 * remove a folder that it is given, so this file registers it for removal.
 */
const home = mkdtempSync(join(tmpdir(), 'qem-history-'))
cleanUpLater({ folder: home })

let qem: Qem
let page: Page

const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000)

beforeAll(async () => {
  // Hundredths of an hour keep these sessions the newest, in the order of their numbers: Trial 1
  // is 36 seconds old, Trial 7 about four minutes, and `old0` already 30 hours.
  const trial = (number: number) => ({
    id: `trial${number}`,
    title: `Trial ${number}`,
    at: hoursAgo(number / 100),
  })
  storeSessions(home, [
    ...[1, 2, 3, 4, 5].map(trial),
    // Another process plays a turn in these sessions, so they can't be deleted.
    ...[6, 7].map((number) => ({ ...trial(number), runner: process.pid })),
    ...Array.from({ length: 90 }, (_, at) => ({ id: `old${at}`, at: hoursAgo(30 + at) })),
  ])
  qem = await launchQem({ home })
  page = await qem.firstPage()
})
afterAll(() => qem.quit())

/** The messages of a chat are articles too, without the attribute. */
const card = (name: string) =>
  page.getByRole('article').and(page.locator('[role=article]')).filter({ hasText: name })
/**
 * Exact names also compare case, which tells "Delete Sessions" from "Delete session".
 */
const button = (name: string) => page.getByRole('main').getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.Toastify').getByText(text)
const sidebar = () => page.getByRole('navigation')
/** The key takes the way over the menu. */
async function openSearch() {
  await page.keyboard.press('Control+F')
  // Keys go to whatever has the focus, so typing may start only once the field has it.
  await page.locator('#search-input:focus').waitFor()
}

test('chats selected before and during a search are deleted together; failures are reported', async () => {
  await page.getByTestId('nav-icon-sessions').click()
  await button('Select').click()
  for (const number of [1, 2, 3]) await card(`Trial ${number}`).click()
  await openSearch()
  await page.keyboard.type('Trial 4')
  // Waits until the search has narrowed the list, so that Trial 4 is really selected during a
  // search.
  await expect.poll(() => page.getByRole('article').count()).toBe(1)
  await card('Trial 4').click()
  // The click on the card may have moved the focus, and Escape is meant for the search field.
  // Trials 5 to 7 can be clicked only when the full list is back.
  await openSearch()
  await page.keyboard.press('Escape')
  for (const number of [5, 6, 7]) await card(`Trial ${number}`).click()
  await button('Delete Sessions').click()
  const question = page.getByRole('dialog')
  // Seven chats are selected, but the question names five and shortens the rest to "…". Trial 4 in
  // its place shows that the search kept the earlier selection and added to it.
  expect(await question.getByRole('listitem').allInnerTexts()).toEqual([
    ...[1, 2, 3, 4, 5].map((number) => `Trial ${number}`),
    '…',
  ])
  await question.getByRole('button', { name: 'Delete Sessions' }).click()
  await toast('Deleted 5 sessions').waitFor()
  await toast('Failed to delete 2 sessions: The chat is still at work in another window').waitFor()
  await expect
    .poll(() => sidebar().getByText('Trial').allInnerTexts())
    .toEqual(['Trial 6', 'Trial 7'])
})

test('after a look into a chat, the history is where the user left it', async () => {
  // True only if the whole height of the card lies within the window.
  const isInView = () =>
    card('old60').evaluate((element) => {
      const { top, bottom } = element.getBoundingClientRect()
      return top >= 0 && bottom <= innerHeight
    })
  // The wheel scrolls what is under the pointer, so the pointer has to rest on the list first.
  await card('old0').hover()
  // Cards exist only near the visible part of the list.
  await expect
    .poll(async () => {
      // Each poll scrolls another 500 pixels, until the card exists.
      await page.mouse.wheel(0, 500)
      return card('old60').count()
    })
    .toBe(1)
  await card('old60').click()
  await composerOf(page).waitFor()
  await page.getByTestId('nav-icon-sessions').click()
  await expect.poll(isInView).toBe(true)
})

test('a deleted chat can be imported again with its conversation', async () => {
  await openHome(page)
  await sendMessage(page, 'Remember the harbour')
  // The third occurrence, so this waits until the page shows the text at least three times.
  await page.getByText('Remember the harbour').nth(2).waitFor()
  await page.getByTestId('nav-icon-sessions').click()
  await card('Remember the harbour').getByRole('button').first().focus()
  const file = join(home, 'harbour.json')
  // Has to be prepared before the click that opens the dialog. The exported file is the one
  // imported below.
  qem.answer('Export session', [file])
  await page.getByRole('button', { name: 'Export session' }).click()
  await page.getByRole('menuitem', { name: 'JSON' }).click()
  await toast('Session exported successfully').waitFor()

  await button('Delete session').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Delete Session' }).click()
  await toast('Session deleted successfully').waitFor()
  // The old card has to be gone before the import, or the click below could hit it instead of the
  // imported one.
  await expect.poll(() => card('Remember the harbour').count()).toBe(0)

  qem.answer('Import session', [file])
  await button('Import Session').click()
  await card('Remember the harbour').click()
  await page.getByTestId('chat-input').filter({ visible: true }).waitFor()
  await page.locator('.conversation').getByText('Remember the harbour').first().waitFor()
})

test('a recipe file becomes a schedule by keyboard; its run goes on until the list stops it', async () => {
  const recipe = join(home, 'watch.yaml')
  writeFileSync(recipe, 'title: Watch the harbour\ndescription: All day\nprompt: hold\n')
  qem.answer('Select a recipe', [recipe])
  await page.evaluate(() => {
    location.hash = '#/schedules'
  })
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  await button('Create Schedule').press('Enter')
  // Two Tabs from the name field have to reach the button that selects a recipe file. Another
  // focusable element between them would break this step. The name then comes from the recipe's
  // title: "Watch the harbour" becomes "watch-the-harbour".
  await page.getByLabel('Name:').focus()
  await press('Tab', 'Tab', 'Enter')
  const name = () => page.getByLabel('Name:').inputValue()
  await expect.poll(name).toBe('watch-the-harbour')
  await page.getByLabel('Minute').focus()
  // The 5 turns up as the minutes of "At 02:05 PM", by which the card is found below.
  await press('5', 'Enter')
  await answer(page.getByRole('button', { name: 'Trust and Execute' }))
  // A dialog that closes gives the focus back.
  await page.getByRole('dialog').waitFor({ state: 'detached' })

  await card('At 02:05 PM').getByRole('button', { name: 'watch-the-harbour' }).press('Enter')
  await button('Run Schedule Now').press('Enter')
  await page.getByText('Currently Running').waitFor()
  // Leaving the schedule must not end its run, since the list still has to offer "Kill".
  await button('Back').press('Enter')
  await button('Kill').press('Enter')
  await toast('The run of "watch-the-harbour" has been stopped').waitFor()
  await button('watch-the-harbour').press('Enter')
  // This name is the recipe's title, not the schedule's hyphenated name, and opens the
  // conversation of the stopped run.
  await button('Watch the harbour').press('Enter')
  await page.getByText('I wait for you.').filter({ visible: true }).waitFor()
})

test('the list of saved recipes reaches beyond its dialog, which would cut it off', async () => {
  const folder = join(home, '.config', 'qem', 'recipes')
  mkdirSync(folder, { recursive: true })
  for (let number = 1; number <= 7; number++)
    writeFileSync(
      join(folder, `${number}.yaml`),
      `title: Recipe ${number}\ndescription: Does it\nprompt: Do it\n`,
    )
  await page.evaluate(() => {
    location.hash = '#/schedules'
  })
  await button('Create Schedule').click()
  await page.getByRole('tab', { name: 'Saved recipes' }).click()
  await page.getByRole('combobox', { name: 'Saved recipes' }).click()
  // Tests a point one pixel inside the left edge, at half height. If the dialog cut the option off
  // there, another element or none would be found, and the result would be false.
  const isInSight = (option: Element) => {
    const { x, y, height } = option.getBoundingClientRect()
    return option.contains(document.elementFromPoint(x + 1, y + height / 2))
  }
  const last = page.getByRole('option', { name: 'Recipe 7' })
  // Checked before the click, because Playwright scrolls an element into view to click it and
  // would hide that it was cut off.
  await expect.poll(() => last.evaluate(isInSight)).toBe(true)
  await last.click()
  await page.getByText('Title: Recipe 7').waitFor()
})

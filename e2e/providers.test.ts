/*
 * Checks provider settings and the choice of a model in a single application that both tests
 * share. The setup opens the provider page, where the first test begins; the second goes to the
 * start page by itself. Changing the location hash switches between pages without a reload. The
 * first test follows the key through creating, changing and deleting a provider by searching the
 * files in the application's home after each step.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
let page: Page
beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
  await composerOf(page).waitFor()
  await page.evaluate(() => {
    location.hash = '#/configure-providers'
  })
})
afterAll(() => qem.quit())

const key = 'sk-only-for-the-backend'

/** Names of the files with the key in them, among everything that the application has written. */
const filesWithKey = () =>
  readdirSync(qem.home, { recursive: true, withFileTypes: true })
    .filter((file) => file.isFile())
    .filter((file) => readFileSync(join(file.parentPath, file.name)).includes(key))
    .map(({ name }) => name)

test("the user's own provider: made from a template, changed without its key, deleted", async () => {
  const card = page.getByTestId('provider-card-custom_my_cloud')
  const chooseModel = page.getByRole('dialog', { name: 'Choose Model' })
  const button = (name: string) => page.getByRole('button', { name })
  await page.getByTestId('add-custom-provider-card').click()
  await button('Start from a provider template').click()
  await page.getByRole('button', { name: 'OpenRouter', exact: true }).press('Enter')
  await page.getByLabel('Display Name').fill('My Cloud')
  await page.getByLabel('API Key (OPENROUTER_API_KEY)').fill(key)
  await page.keyboard.press('Enter')
  await chooseModel.getByText('openrouter/auto').waitFor()
  await page.keyboard.press('Escape')
  // The names are compared as a list, so a second file with the key, even one of the same name in
  // another folder, would fail here.
  expect(filesWithKey()).toEqual(['secrets.json'])

  await card.click()
  await page.getByLabel('Available Models').fill('one, two')
  // The form shows no stored key. Updating with the field left blank must keep it, as the second
  // search of the files confirms.
  expect(await page.getByPlaceholder('Leave blank to keep existing key').inputValue()).toBe('')
  await button('Update Provider').click()
  await chooseModel.getByText('one', { exact: true }).waitFor()
  await page.keyboard.press('Escape')
  expect(filesWithKey()).toEqual(['secrets.json'])

  await card.click()
  await button('Delete Provider').click()
  await button('Confirm Delete').click()
  // The card's disappearance shows that the deletion has gone through; searching the files earlier
  // could still find the key.
  await card.waitFor({ state: 'detached' })
  expect(filesWithKey()).toEqual([])
})

test('a chat changes its model, which new chats and the next start of the page leave alone', async () => {
  // Exact, because "scripted" is also the beginning of "scripted-reasoning". Hidden matches are
  // dropped, so that a click finds a single button.
  const button = (name: string) =>
    page.getByRole('button', { name, exact: true }).filter({ visible: true })
  const input = composerOf(page)
  await page.evaluate(() => {
    location.hash = '#/'
  })
  await input.fill('hello')
  await input.press('Enter')
  await page.getByText('You said:').waitFor()

  await button('scripted').click()
  await page.getByRole('menuitem', { name: 'Change Model' }).click()
  const model = page.getByRole('combobox', { name: 'Select a model, type to search' })
  await model.fill('reasoning')
  await model.press('Enter')
  // This field appears after the reasoning model is entered, so waiting for it ensures that the
  // choice has registered before it is confirmed.
  await page.getByRole('combobox', { name: 'Thinking Effort' }).waitFor()
  await button('Select model').click()
  await button('scripted-reasoning').waitFor()
  // Used before and after the reload, to show that the notice belongs to the stored chat and not
  // just to the open page.
  const notice = page.getByText('Model changed: scripted → scripted-reasoning')
  await input.fill('And now?')
  await input.press('Enter')
  await notice.waitFor()
  await page.reload()
  await notice.waitFor()
  await button('scripted-reasoning').click()
  await page.getByRole('menuitem', { name: 'scripted — scripted' }).waitFor()
  await page.keyboard.press('Escape')

  await page.evaluate(() => {
    location.hash = '#/'
  })
  // The new chat starts with the original model, although the other chat still uses its own.
  await button('scripted').waitFor()
})

import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { untilReady } from './harness/answer'
import { launchQem } from './harness/launchQem'

const labelInFocus = (page: Page) =>
  page.evaluate(() => {
    const { activeElement: element } = document
    const label = element instanceof HTMLInputElement ? element.labels?.[0]?.textContent : undefined
    return element?.getAttribute('aria-label') ?? label ?? element?.textContent ?? ''
  })

/** Presses a button with the keyboard alone. */
async function press(page: Page, label: string) {
  for (let steps = 0; (await labelInFocus(page)) !== label; steps++) {
    if (steps === 100) throw new Error(`The keyboard doesn't reach "${label}"`)
    await page.keyboard.press('Tab')
  }
  await page.keyboard.press('Enter')
}

test('by keyboard a recipe is written, scheduled, shared, run and deleted', async () => {
  const qem = await launchQem()
  const page = await qem.firstPage()
  const file = join(qem.home, '.config', 'qem', 'recipes', 'tidy-up.yaml')
  const exported = join(qem.home, 'exported.yaml')
  await page.evaluate(() => {
    location.hash = '#/recipes'
  })
  await page.getByText('No saved recipes').waitFor()
  await press(page, 'Create Recipe')
  await page.keyboard.type('Tidy up')
  await page.keyboard.press('Tab')
  await page.keyboard.type('Tidies a folder')

  // A half-written recipe must survive a reconnect.
  await qem.act('resume')
  await page.keyboard.press('Escape')
  await press(page, 'No')
  await expect.poll(() => labelInFocus(page)).toContain('Description')
  await page.getByTestId('prompt-input').focus()
  await page.keyboard.type('Tidy up {{folder}}')

  // A schedule has nobody to ask for a required parameter.
  await page.getByRole('button', { name: /^Advanced Options/ }).press('Enter')
  await press(page, 'folder')
  await page.getByLabel('Requirement').press('ArrowDown')
  await page.keyboard.press('End')
  await page.keyboard.press('Enter')
  await press(page, 'Save Recipe')
  const card = page.getByRole('group', { name: 'Tidy up' })
  await card.waitFor()
  expect(readFileSync(file, 'utf8')).toContain('key: folder')

  await press(page, 'Add schedule')
  await press(page, 'Save')
  await page.getByText('New Recipe Warning').waitFor()
  await untilReady(page.getByRole('button', { name: 'Trust and Execute' }))
  await press(page, 'Trust and Execute')
  await card.getByText('Runs at 02:00 pm').waitFor()
  await expect.poll(() => labelInFocus(page)).toBe('Edit schedule')

  qem.answer('Export Recipe', [exported])
  await card.getByRole('button', { name: 'Share recipe' }).focus()
  await page.keyboard.press('Enter')
  await expect.poll(() => labelInFocus(page)).toBe('Copy Deeplink')
  await page.keyboard.press('End')
  await expect.poll(() => labelInFocus(page)).toBe('Export to File')
  await page.keyboard.press('Enter')
  await page.getByText(`Recipe saved to ${exported}`).waitFor()
  expect(readFileSync(exported, 'utf8')).toBe(readFileSync(file, 'utf8'))

  await card.getByRole('button', { name: 'Use recipe' }).focus()
  await page.keyboard.press('Enter')
  await page.getByLabel('Enter value for folder').waitFor()
  await page.keyboard.type('Downloads')
  await untilReady(page.getByRole('button', { name: 'Start Recipe' }))
  await page.keyboard.press('Enter')
  await page.getByText('Tidy up Downloads').first().waitFor()

  await page.evaluate(() => {
    location.hash = '#/recipes'
  })
  qem.answer('Delete Recipe', 'Delete')
  qem.answer('Are you sure you want to delete "Tidy up"?', 'Delete')
  await card.getByRole('button', { name: 'Delete recipe' }).focus()
  await page.keyboard.press('Enter')
  await page.getByText('No saved recipes').waitFor()
  expect(existsSync(file)).toBe(false)
  expect(await qem.quit()).toBe(0)
})

test('a click adds what was being typed, and still reaches its target', async () => {
  const qem = await launchQem()
  const page = await qem.firstPage()
  await page.evaluate(() => {
    location.hash = '#/recipes'
  })
  await page.getByRole('button', { name: 'Create Recipe' }).click()
  await page.getByTestId('title-input').fill('Tidy up')
  await page.getByTestId('description-input').fill('Tidies a folder')
  await page.getByTestId('prompt-input').fill('Tidy up')
  await page.getByRole('button', { name: /^Advanced Options/ }).click()
  const name = page.getByLabel('Enter parameter name...')
  await name.fill('folder')
  // Scrolled to the top, so that the browser doesn't make up for the new card's height.
  await name.evaluate((field) => field.scrollIntoView())
  const extension = page.getByRole('switch').first()
  await extension.click({ delay: 50 })
  expect(await extension.isChecked()).toBe(true)
  const activity = page.getByLabel('Add new activity...')
  await activity.fill('Begin')
  await activity.evaluate((field) => field.scrollIntoView())
  await extension.click({ delay: 50 })
  expect(await extension.isChecked()).toBe(false)
  await name.fill('depth')
  await page.getByRole('button', { name: 'Save Recipe' }).click({ delay: 50 })
  await page.getByRole('group', { name: 'Tidy up' }).waitFor()
  const file = join(qem.home, '.config', 'qem', 'recipes', 'tidy-up.yaml')
  expect(readFileSync(file, 'utf8')).toMatch(/key: folder.+key: depth/s)
})

import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openHome, sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
let page: Page

beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
})
afterAll(() => qem.quit())

const say = (text: string) => sendMessage(page, text)
const isShown = (text: string) => page.getByText(text).filter({ visible: true }).waitFor()

test('a form filled in by keyboard survives a reconnect, and its answer arrives', async () => {
  // Too low for the whole form: the first Enter brings its button into view.
  await page.setViewportSize({ width: 900, height: 290 })
  await say('form')
  const stage = page.getByLabel('stage')
  await stage.focus()
  await page.keyboard.type('prod')
  await page.keyboard.press('Tab')
  await page.keyboard.type('4')
  const reconnected = page.waitForEvent('websocket')
  await qem.act('resume')
  await reconnected
  // After a reconnect the agent repeats its question, and accepts no answer before that.
  const noted = page.getByText('Noted: production, with 4 replicas.')
  await expect
    .poll(async () => {
      await page.keyboard.press('Enter')
      return noted.count()
    })
    .toBe(1)
  await isShown('Information submitted')
  await page.setViewportSize({ width: 1200, height: 800 })
})

/** Texts of the highlighted matches, the current one last. */
const readMarks = () =>
  page.evaluate(() =>
    ['search-match', 'search-match-current'].map((name) =>
      [...(CSS.highlights.get(name) ?? [])].map(({ startContainer, startOffset, endOffset }) =>
        startContainer.textContent?.slice(startOffset, endOffset),
      ),
    ),
  )
const counter = () => page.getByRole('search').getByRole('status').innerText()

test('a search keeps up with a reply that streams in, and stays where the reader is', async () => {
  await say('slow')
  await isShown('Line 2 of 20 comes slowly.')
  await qem.act('menu', 'Edit', 'Find', 'Find…')
  await page.getByRole('search').getByRole('textbox').fill('COMES')
  await expect.poll(counter).toMatch(/^1\/\d+$/)
  await page.keyboard.press('Enter')
  const before = Number((await counter()).split('/')[1])
  await isShown(`Line ${before + 2} of 20 comes slowly.`)
  const [current, count] = (await counter()).split('/').map(Number)
  expect(current).toBe(2)
  expect(count).toBeGreaterThan(before)
  const [marks = [], currentMarks] = await readMarks()
  expect(new Set(marks)).toEqual(new Set(['comes']))
  expect(currentMarks).toEqual(['comes'])

  await page.keyboard.press('Escape')
  await page.getByRole('search').waitFor({ state: 'detached' })
  expect(await readMarks()).toEqual([[], []])
})

test('a search finds what the user writes while it is open', async () => {
  await openHome(page)
  await say('zebra')
  await isShown('Type help to see what I can do.')
  await qem.act('menu', 'Edit', 'Find', 'Find…')
  await page.getByRole('search').getByRole('textbox').fill('zebra')
  await expect.poll(counter).toBe('1/2')
  await say('another zebra')
  await expect.poll(counter).toBe('1/4')
})

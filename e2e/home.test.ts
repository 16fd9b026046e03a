import { mkdirSync, mkdtempSync, readdirSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf, openHome } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

const folder = mkdtempSync(join(tmpdir(), 'qem-'))
const project = join(folder, 'project')
const data = join(folder, 'data')
let qem: Qem
let page: Page

beforeAll(async () => {
  cleanUpLater({ folder })
  mkdirSync(join(project, 'src'), { recursive: true })
  for (const file of ['App.txt', 'src/apple.txt', 'notes.md'])
    writeFileSync(join(project, file), '')
  qem = await launchQem({ args: ['--dir', project], env: { QEM_PATH_ROOT: data } })
  page = await qem.firstPage()
  await composer().waitFor()
})
afterAll(() => qem.quit())

const composer = () => composerOf(page)
const options = () => page.getByRole('option')
const sessions = () => readdirSync(join(data, 'sessions')).filter((name) => name.endsWith('.json'))

async function goTo(path: string) {
  await page.evaluate((to) => {
    location.hash = to
  }, path)
}

test('a file is mentioned by a part of its name, and Enter sends nothing', async () => {
  await page.keyboard.type('Read @')
  await options().getByText('notes.md').first().waitFor()
  const inputMethod = await page.context().newCDPSession(page)
  // Repeated, because a busy browser may drop it.
  await expect
    .poll(async () => {
      const composition = { text: 'app', selectionStart: 3, selectionEnd: 3 }
      await inputMethod.send('Input.imeSetComposition', composition)
      return options().getByText('notes.md').count()
    })
    .toBe(0)
  const found = (await options().allInnerTexts()).map((text) => text.split('\n')[0])
  expect(found).toEqual(['App.txt', 'apple.txt'])

  // Key code 229 marks an Enter that belongs to the input method and ends its composition.
  const enter = { type: 'rawKeyDown', key: 'Enter', windowsVirtualKeyCode: 229 } as const
  await inputMethod.send('Input.dispatchKeyEvent', enter)
  await inputMethod.send('Input.insertText', { text: 'app' })
  expect(await composer().inputValue()).toBe('Read @app')
  await page.keyboard.press('Enter')
  expect(await composer().inputValue()).toBe(`Read ${join(project, 'App.txt')}`)
  expect(await page.getByTestId('loading-indicator').count()).toBe(0)
})

test('a first message is sent once, however often Enter is pressed before its chat opens', async () => {
  const [backend] = qem.backendPids()
  if (!backend) throw new Error('There is no backend')
  await composer().fill('Hello')
  process.kill(backend, 'SIGSTOP')
  try {
    await page.keyboard.press('Enter')
    await page.keyboard.press('Enter')
    await page.getByTestId('loading-indicator').waitFor()
    await goTo('#/about')
    await composer().waitFor({ state: 'detached' })
    await goTo('#/')
    await composer().press('Enter')
    expect(await composer().inputValue()).toBe('Hello')
  } finally {
    process.kill(backend, 'SIGCONT')
  }
  await page.waitForURL(/resumeSessionId/)
  await page.getByTestId('message-container').nth(1).waitFor()
  await page.waitForTimeout(500)
  expect(await page.getByTestId('message-container').count()).toBe(2)
  expect(sessions()).toHaveLength(1)
  await openHome(page)
  expect(await composer().inputValue()).toBe('')
})

test('text typed right after Enter ends up in the chat that opens', async () => {
  await openHome(page)
  await composer().fill('Hello')
  await page.keyboard.press('Enter')
  const conversation = page.getByTestId('message-container').filter({ visible: true })
  let typed = ''
  for (let lettersInChat = 0; lettersInChat < 5; ) {
    const letter = String.fromCharCode(97 + (typed.length % 26))
    await page.keyboard.press(letter)
    typed += letter
    if (await conversation.count()) lettersInChat++
  }
  expect(await composer().inputValue()).toBe(typed)
  await openHome(page)
  expect(await composer().inputValue()).toBe('')
})

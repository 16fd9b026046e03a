import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
let page: Page
/** Prompts that the page has sent, as text. Images appear as [image]. */
const prompts: string[] = []

beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      const { method, params } = JSON.parse(String(payload))
      if (method !== 'session/prompt') return
      prompts.push(params.prompt.map(({ text = '[image]' }) => text).join(' '))
    }),
  )
  // A page that is still opening can't be reloaded.
  await composer().waitFor()
  await page.reload()
  await composer().waitFor()
})
afterAll(() => qem.quit())

const composer = () => composerOf(page)
const rows = () => page.getByTestId('message-container').filter({ visible: true })
const isAnswered = () => rows().last().getByText('I am the development agent').waitFor()

async function sendPicture(text: string) {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(8, 8)
    canvas.getContext('2d')
    const picture = await canvas.convertToBlob({ type: 'image/png' })
    await navigator.clipboard.write([new ClipboardItem({ 'image/png': picture })])
  })
  await composer().fill(text)
  await page.keyboard.press('Control+V')
  await page.keyboard.press('Enter')
}

async function edit(text: string, button: string) {
  const message = rows().first()
  await message.hover()
  await message.getByRole('button', { name: /^Edit message: / }).click()
  await page.getByRole('textbox', { name: 'Edit message content' }).fill(text)
  await page.getByRole('button', { name: button }).click()
}

test('an edited message keeps its picture, in its chat and in a fork that begins with it', async () => {
  await sendPicture('Look')
  await isAnswered()
  const original = page.url()
  await edit('Look closer', 'Edit message in place')
  await rows().first().getByText('Look closer').waitFor()
  await isAnswered()
  expect(await rows().count()).toBe(2)

  await edit('Look away', 'Fork session with edited message')
  await rows().first().getByText('Look away').waitFor()
  await isAnswered()
  expect(page.url()).not.toBe(original)
  expect(await rows().count()).toBe(2)

  await page.reload()
  await isAnswered()
  // Enough time for the page to send the message again by mistake.
  await page.waitForTimeout(1500)
  expect(await rows().first().locator('img').count()).toBe(1)
  expect(prompts).toEqual(['Look [image]', 'Look closer [image]', 'Look away [image]'])
})

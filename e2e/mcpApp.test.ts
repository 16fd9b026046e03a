import { afterAll, beforeAll, expect, test } from 'vitest'
import { sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
beforeAll(async () => {
  qem = await launchQem()
})
afterAll(() => qem.quit())

test("a tool's app shows in the conversation and talks back", async () => {
  const page = await qem.firstPage()
  await sendMessage(page, 'app')
  const box = page.getByTestId('mcp-app')
  const app = box.frameLocator('iframe').frameLocator('iframe')
  await app.getByRole('button', { name: 'One more' }).click()
  await page.getByText('Press its button.').waitFor()
  await app.getByRole('button', { name: 'Tell the conversation' }).click()
  await page.getByText('The count is 1').first().waitFor()

  // The app told its height, and the box follows.
  await expect.poll(async () => (await box.boundingBox())?.height).toBeLessThan(150)

  // Whoever looks at the settings in between finds the app as it was.
  await page.getByRole('button', { name: 'Settings' }).click()
  await page.getByRole('tab', { name: 'Models' }).waitFor()
  await page.keyboard.press('Escape')
  await box.waitFor()
  await app.getByRole('button', { name: 'One more' }).click()
  await app.getByText('Count: 2').waitFor()
})

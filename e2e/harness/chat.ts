import type { Locator, Page } from 'playwright-core'

/** Where the chat in sight takes messages; the page keeps other chats open behind it. */
export const composerOf = (page: Page): Locator =>
  page.getByTestId('chat-input').filter({ visible: true })

export async function sendMessage(page: Page, text: string): Promise<void> {
  await composerOf(page).fill(text)
  await composerOf(page).press('Enter')
}

export async function openHome(page: Page): Promise<void> {
  await page.evaluate(() => {
    location.hash = '#/'
  })
  await page.getByRole('heading', { name: /^Good / }).waitFor()
}

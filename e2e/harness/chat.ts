import type { Locator, Page } from 'playwright-core'

/** The text box of the visible chat. The page keeps other chats open in the background. */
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

import type { Locator } from 'playwright-core'
import { expect } from 'vitest'

/**
 * Clicks a button that answers a question. It takes clicks only once it has stood still for a
 * moment, and a click that Playwright repeats would scroll it.
 */
export async function answer(button: Locator): Promise<void> {
  await expect.poll(() => button.isEnabled()).toBe(true)
  await button.click()
}

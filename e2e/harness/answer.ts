import type { Locator } from 'playwright-core'
import { expect } from 'vitest'

/** Waits until a button that answers a question has stood still long enough to take a click. */
export const untilReady = (button: Locator): Promise<void> =>
  expect.poll(() => button.getAttribute('data-ready')).toBe('true')

/**
 * Clicks a button that answers a question. A click that came too soon and that Playwright repeats
 * would scroll it.
 */
export async function answer(button: Locator): Promise<void> {
  await untilReady(button)
  await button.click()
}

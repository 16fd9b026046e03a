import { randomUUID } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import type { Page } from 'playwright-core'

const pollMs = 100

/**
 * Waits until Chromium has written the page's local storage to disk, which takes long on a busy
 * machine. It keeps the order of writes, so the last one on disk shows that the others are there.
 */
export async function untilOnDisk(page: Page, userData: string): Promise<void> {
  const folder = join(userData, 'Chromium', 'Default', 'Local Storage', 'leveldb')
  const mark = randomUUID()
  const isThere = () =>
    readdirSync(folder)
      .filter((name) => name.endsWith('.log'))
      .some((name) => readFileSync(join(folder, name)).includes(mark))
  // Written again and again, because the log splits a value at the end of a block.
  for (let count = 0; !isThere(); count += 1) {
    await page.evaluate((value) => localStorage.setItem('faults.lastWrite', value), mark + count)
    await delay(pollMs)
  }
}

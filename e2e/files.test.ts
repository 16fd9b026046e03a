import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { HostBridge } from '../bridge/hostBridge'
import type { SettingChange } from '../bridge/settings'
import { launchQem, type Qem } from './harness/launchQem'

declare const hostBridge: HostBridge

let qem: Qem
let page: Page

beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
  await page.waitForFunction(() => 'hostBridge' in globalThis)
})

afterAll(() => qem.quit())

test('a page is notified of changed settings until it removes its listener', async () => {
  const heard = await page.evaluate(async () => {
    const changes: SettingChange[] = []
    const listener = (_event: unknown, change: SettingChange) => void changes.push(change)
    const change = async (theme: 'dark' | 'light') => {
      const told = new Promise<void>((resolve) => {
        const stop = hostBridge.onSettingsChanged(() => resolve(stop()))
      })
      await hostBridge.setSetting('theme', theme)
      await told
    }
    hostBridge.on('setting-changed', listener)
    await change('dark')
    hostBridge.off('setting-changed', listener)
    await change('light')
    return changes
  })
  expect(heard).toEqual([{ key: 'theme', value: 'dark' }])
})

test('a window reads and writes the hints of the folder it works in', async () => {
  const text = 'Answer at length.'
  expect(await page.evaluate((hints) => hostBridge.writeQemhints(hints), text)).toBe(true)
  const hints = await page.evaluate(() => hostBridge.readQemhints())
  expect(hints).toMatchObject({ file: text, found: true })
  expect(readFileSync(hints.filePath, 'utf8')).toBe(text)
})

test('a long message with pictures becomes a PDF where the user wants it', async () => {
  const filePath = join(qem.home, 'message.pdf')
  qem.answer('Export message as PDF', [filePath])
  const answer = await page.evaluate(() => {
    const picture = `<img src="data:image/png;base64,${'A'.repeat(2_500_000)}">`
    return hostBridge.exportMessagePdf({ html: `<p>你好</p>${picture}` })
  })
  expect(answer).toEqual({ success: true, filePath })
  expect(readFileSync(filePath).subarray(0, 5).toString()).toBe('%PDF-')
})

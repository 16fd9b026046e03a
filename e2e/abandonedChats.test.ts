/*
 * Starts the application with its own data folder, writes hour-old chats without messages there
 * and checks which files survive. One chat is on screen in the first window, the other in none.
 * Both a new window and a reload must delete the second.
 */
import { existsSync, mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { composerOf } from './harness/chat'
import { launchQem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

test('each new page deletes old empty chats, except for those that a window shows', async () => {
  const data = mkdtempSync(join(tmpdir(), 'qem-'))
  cleanUpLater({ folder: data })
  const qem = await launchQem({ env: { QEM_PATH_ROOT: data } })
  const page = await qem.firstPage()
  const composer = composerOf(page)
  await composer.waitFor()

  const sessions = join(data, 'sessions')
  mkdirSync(sessions, { recursive: true })
  const fileOf = (id: string) => join(sessions, `${id}.json`)
  function addOldChat(id: string) {
    const anHourAgo = new Date(Date.now() - 3_600_000).toISOString()
    const times = { createdAt: anHourAgo, updatedAt: anHourAgo }
    const model = { providerId: 'scripted', modelId: 'scripted', thinkingEffort: 'off' }
    const chat = { id, cwd: data, type: 'user', extensions: [], ...times, ...model }
    writeFileSync(fileOf(id), JSON.stringify(chat))
  }
  // Polls, because the deletion may come some time after the page opens.
  const isGone = (id: string) => expect.poll(() => existsSync(fileOf(id))).toBe(false)

  addOldChat('shown')
  addOldChat('forgotten')
  await page.evaluate(() => {
    location.hash = '#/pair?resumeSessionId=shown'
  })
  await composer.waitFor()
  await qem.act('menu', 'File', 'New Chat Window')
  await isGone('forgotten')

  // The first file is gone by now, so the reload needs a new one to delete.
  addOldChat('forgotten')
  await page.reload()
  await isGone('forgotten')
  await composer.waitFor()
  // Means something only after the other file has gone, which shows that the deletion has run.
  expect(existsSync(fileOf('shown'))).toBe(true)
  await qem.quit()
})

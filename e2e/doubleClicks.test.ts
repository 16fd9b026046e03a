import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf, openHome, sendMessage } from './harness/chat'
import { DoubleClicker } from './harness/doubleClicker'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'
import { pressEverything } from './harness/pressEverything'
import { storeSessions } from './harness/storedSessions'

const home = mkdtempSync(join(tmpdir(), 'qem-'))
cleanUpLater({ folder: home })
const config = join(home, '.config', 'qem')
const recipe = join(config, 'recipes', 'tidy.yaml')
const schedules = ['one', 'two'].map((id) => ({ id, source: recipe, cron: '0 0 9 * * *' }))
const provider = { engine: 'openai', displayName: 'My cloud', apiUrl: 'http://127.0.0.1:1' }
const files = {
  [join(config, 'custom_providers.json')]: JSON.stringify({
    custom_mine: { ...provider, models: ['one'], requiresAuth: false, toolshim: false },
  }),
  [recipe]: 'title: Tidy up\ndescription: Tidies\nprompt: Tidy up\nactivities: [Begin, End]\n',
  [join(config, 'skills', 'sum', 'SKILL.md')]: '---\nname: sum\ndescription: Adds\n---\nAdd.\n',
  [join(config, 'memory', 'tea.txt')]: 'Green\n\nBlack\n\nWhite\n\n',
  [join(home, '.local', 'share', 'qem', 'schedule.json')]: JSON.stringify(schedules),
}

const screens = [
  ...['permission', 'settings', 'recipes', 'configure-providers', 'schedules', 'sessions', ''],
  ...['extensions', 'account', 'skills', 'tools', 'apps', 'wechat', 'about', 'colab'],
]

/** Messages that fill chats with answers, questions and a queue. */
const chats = [['parallel tools'], ['permission'], ['form'], ['hold', 'one', 'two', 'three']]

let qem: Qem
/** Several windows share the work. */
const mice: DoubleClicker[] = []

beforeAll(async () => {
  for (const [path, text] of Object.entries(files)) {
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(path, text)
  }
  const at = new Date(Date.now() - 60_000)
  storeSessions(
    home,
    ['one', 'two', 'three', 'four', 'five', 'six'].map((id) => ({ id, at })),
  )
  qem = await launchQem({ home })
  const first = await qem.firstPage()
  await composerOf(first).waitFor()
  for (let page = first; ; ) {
    const mouse = new DoubleClicker(page)
    mice.push(mouse)
    await mouse.start()
    await composerOf(page).waitFor()
    if (mice.length === 3) break
    await first.evaluate(() => hostBridge.createChatWindow())
    page = await qem.waitForPage((other) => mice.every((mouse) => mouse.page !== other))
  }
  // Some buttons open windows.
  first.context().on('page', (page) => void page.close().catch(() => {}))
})
afterAll(() => qem.quit())

async function startChat(page: Page, [opening = '', ...queued]: readonly string[]) {
  await openHome(page)
  await sendMessage(page, opening)
  await page.getByTestId('message-container').filter({ visible: true }).nth(1).waitFor()
  for (const text of queued) await sendMessage(page, text)
  return new URL(page.url()).hash
}

test('the second click of a double click deletes, sends and answers nothing, and closes no dialog', async () => {
  const done = new Set<string>()
  const faults: string[] = []
  const screensLeft = [...screens]
  const press = async (mouse: DoubleClicker, hash: string) =>
    faults.push(...(await pressEverything(mouse, hash, done)))
  await Promise.all(
    mice.map(async (mouse, index) => {
      // Only the window in which a chat was started can answer its questions.
      for (const messages of index === 0 ? chats : [])
        await press(mouse, await startChat(mouse.page, messages))
      for (let screen = screensLeft.shift(); screen !== undefined; screen = screensLeft.shift())
        await press(mouse, `#/${screen}`)
    }),
  )
  expect(faults).toEqual([])
}, 600_000)

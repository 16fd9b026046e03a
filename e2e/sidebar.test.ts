/*
 * Checks the sidebar: renaming a chat, cutting off a long right-to-left title, and showing project
 * groups and unread counts from a platform. Each test launches its own application and expects it
 * to quit with code 0. The first two store a chat in a temporary home before the launch, while the
 * last signs in to a local platform server.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { createAqoSite } from '../dev/platforms/aqo/aqoSite'
import { servePlatform } from '../dev/platforms/platform'
import { launchQem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'
import { storeSessions } from './harness/storedSessions'

/**
 * Port 0 lets the system choose a free port; the tests read the result from the site's address.
 */
const site = await servePlatform(createAqoSite(), 0)
afterAll(() => site.close())

test('a chat is renamed in the sidebar, for good', async () => {
  const home = mkdtempSync(join(tmpdir(), 'qem-sidebar-'))
  cleanUpLater({ folder: home })
  storeSessions(home, [{ id: 'greeting', title: 'Hello there', at: new Date() }])
  const qem = await launchQem({ home })
  const page = await qem.firstPage()
  const sidebar = page.getByRole('navigation')
  await sidebar.getByRole('button', { name: 'Hello there' }).dblclick()
  await page.keyboard.type('Greetings')
  await page.keyboard.press('Enter')
  await sidebar.getByRole('button', { name: 'Greetings' }).waitFor()
  // After a reload the title can no longer come from the page's own state, so it must have been
  // stored.
  await page.reload()
  await sidebar.getByRole('button', { name: 'Greetings' }).waitFor()
  expect(await sidebar.getByRole('button', { name: 'Hello there' }).count()).toBe(0)
  expect(await qem.quit()).toBe(0)
})

test('a shortened Arabic title keeps its beginning', async () => {
  const home = mkdtempSync(join(tmpdir(), 'qem-sidebar-'))
  cleanUpLater({ folder: home })
  const title = 'تقرير ربع سنوي لقسم الخدمات اللوجستية'
  storeSessions(home, [{ id: 'report', title, at: new Date() }])
  const qem = await launchQem({ home })
  const page = await qem.firstPage()
  // Arabic starts at the right edge, so a cut beginning would stick out there. With the button
  // ending at 200 and the first word at 230, 30 pixels are hidden; a fitting title gives 0 or
  // less.
  const hidden = await page.getByRole('button', { name: title }).evaluate((button) => {
    const firstWord = document.createRange()
    firstWord.setStart(button.firstChild as Text, 0)
    // The first word, 'تقرير', has five characters.
    firstWord.setEnd(button.firstChild as Text, 5)
    return firstWord.getBoundingClientRect().right - button.getBoundingClientRect().right
  })
  expect(hidden).toBeLessThan(1)
  expect(await qem.quit()).toBe(0)
})

test('who signs in to the platform finds its project groups, and new messages on the badge', async () => {
  const qem = await launchQem()
  const page = await qem.firstPage()
  await page.getByTestId('nav-aqo-signin-hint').waitFor()
  await page.evaluate(
    (server) => hostBridge.aqoLogin({ server, account: 'partner', password: 'partner' }),
    site.address,
  )
  await page.getByTestId('nav-project-group-group-2').waitFor()
  // The latest call holds the current count; before the first call this is undefined, and the wait
  // goes on.
  const badge = () =>
    qem
      .trace()
      .filter(({ call }) => call === 'app.setBadgeCount')
      .at(-1)?.args[0]
  await qem.waitFor('the badge', () => badge() === 4)

  // Posts the message directly on the platform, so the page learns of it from the refresh. The
  // badge then goes from 4 to 5.
  await fetch(`${site.address}/say?group=group-2&text=Hello`)
  await page.getByTestId('nav-refresh-button').click()
  await page.getByTestId('nav-project-group-unread-group-2').waitFor()
  await qem.waitFor('the new count', () => badge() === 5)
  expect(await qem.quit()).toBe(0)
})

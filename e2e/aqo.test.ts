import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { createAqoSite } from '../dev/platforms/aqo/aqoSite'
import { type ServedPlatform, servePlatform } from '../dev/platforms/platform'
import { openHome, sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let site: ServedPlatform
let qem: Qem
let page: Page

beforeAll(async () => {
  site = await servePlatform(createAqoSite(), 0)
  await fetch(`${site.address}/user?nature=channel`)
  await fetch(`${site.address}/notify?title=Old news`)
  qem = await launchQem()
  page = await qem.firstPage()
  await page.getByRole('button', { name: 'Account' }).click()
  await page.getByLabel('Server').fill(site.address)
  await page.getByRole('tab', { name: 'SMS code' }).click()
  await page.getByLabel('Phone number').fill('13800000001')
  await page.getByRole('textbox', { name: 'SMS code' }).fill('123456')
  await page.getByRole('button', { name: 'Log in' }).click()
  await page.getByRole('heading', { name: 'Mei Tan' }).waitFor()
  await page.keyboard.press('Escape')
})

afterAll(async () => {
  expect(await qem.quit()).toBe(0)
  site.close()
})

test('a sign-in gives the agent the tools of the platform, and a check repairs them', async () => {
  await page.getByText('AQO extensions ready').waitFor()
  const configFolder = join(qem.home, '.config', 'qem')
  const entry = join(qem.userData, 'mcp', 'aqo-mcp', '0.2.11', 'package', 'server.js')
  expect(readFileSync(join(configFolder, 'config.yaml'), 'utf8')).toContain(`- ${entry}`)
  expect(JSON.parse(readFileSync(join(configFolder, 'secrets.json'), 'utf8'))).toEqual({
    AQO_API_URL: `${site.address}/api`,
    AQO_API_TOKEN: 'qem-keyring://aqo/default',
  })

  writeFileSync(entry, 'throw new Error("Broken")')
  await page.getByRole('button', { name: 'Tools' }).click()
  const card = page.getByTestId('self-check-card')
  // The window also starts a check by itself, and a click during that check may have no effect.
  const repairs = page.getByText(/^Auto-repaired/)
  const checkAgain = async () => {
    await card.getByTestId('self-check-run').click()
    return repairs.count()
  }
  await expect.poll(checkAgain).toBeGreaterThan(0)
  await card.getByText('4 tools ready').waitFor()
  await card.getByText('2 tools ready').waitFor()
})

test('a skill comes from a file, and more of them by a token of the platform', async () => {
  const folder = join(qem.home, 'reports')
  mkdirSync(folder)
  writeFileSync(join(folder, 'SKILL.md'), '---\nname:\ndescription: Sums up\n---\nDo it')
  qem.answer('Import skill', [join(folder, 'SKILL.md')])
  await page.getByTestId('tools-hub-skills').click()
  await page.getByRole('button', { name: 'Add Skill' }).click()
  await page.getByRole('heading', { name: 'reports', exact: true }).waitFor()

  const { data } = await (await fetch(`${site.address}/profile.php`)).json()
  await page.getByRole('button', { name: 'AQO Skill Market' }).click()
  await page.getByText('Advanced: paste an API token').click()
  await page.getByTestId('aqo-token').fill(data.token)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Update stored token' }).click()
  await page.getByRole('button', { name: 'Done' }).click()
  await page.getByRole('heading', { name: 'quote_draft' }).waitFor()
  const secrets = readFileSync(join(qem.home, '.config', 'qem', 'secrets.json'), 'utf8')
  expect(JSON.parse(secrets).AQO_API_TOKEN).toBe(data.token)
})

test('urgent news of the platform reaches the desktop, and its click the list', async () => {
  const badge = page.getByTestId('aqo-unread-badge')
  await badge.getByText('1').waitFor()

  await fetch(`${site.address}/user?level=Gold`)
  await fetch(`${site.address}/notify?title=<b>New</b> deal`)
  await fetch(`${site.address}/notify?title=Handbook&scene=announce`)
  const notifications = () => qem.trace().filter(({ call }) => call === 'notification.show')
  await qem.waitFor('a notification', () => notifications().length > 0)
  expect(notifications().map(({ args }) => args[0])).toMatchObject([{ title: 'New deal' }])
  await badge.getByText('3').waitFor()
  // News may concern the account, whose record is then loaded again.
  const readLevel = () => page.evaluate(async () => (await hostBridge.aqoGetStatus()).user?.level)
  await expect.poll(readLevel).toBe('Gold')

  await page.getByRole('button', { name: 'Collapse navigation' }).click()
  await badge.waitFor({ state: 'detached' })
  await qem.act('notification', 'New deal')
  const panel = page.getByTestId('aqo-notification-panel')
  await panel.getByText('Handbook').waitFor()
  await panel.getByTestId('aqo-mark-all-read').click()
  await badge.waitFor({ state: 'detached' })
  await page.keyboard.press('Escape')
  await panel.waitFor({ state: 'detached' })
})

test('an agent answers questions to its user in a group', async () => {
  await openHome(page)
  await sendMessage(page, 'Hello')
  await page.getByRole('button', { name: /^QEM-VORRA · / }).click()
  await page.getByText('（QEM 值守已开始）').first().waitFor()
  await fetch(`${site.address}/ask?text=When do the sensors arrive?`)
  await page.getByText('The group has its answer.').waitFor()
  const groups = await page.evaluate(() => hostBridge.aqoSessionApiCall('im_sync'))
  expect(groups.body).toContain('I have read the question.')
})

test('the account page prints the certificate on one sheet, signs out and keeps the server', async () => {
  await page.getByRole('button', { name: 'Account' }).click()
  const countSteps = () => page.evaluate(() => history.length)
  const steps = await countSteps()
  await page.getByTestId('aqo-cert-open').click()
  const file = join(qem.home, 'certificate.pdf')
  qem.answer('Export message as PDF', [file])
  await page.getByTestId('aqo-cert-export').click()
  await page.getByText(file).waitFor()
  const pdf = readFileSync(file, 'latin1')
  expect(pdf).toMatch(/\/Count 1\b/)
  expect(pdf).toMatch(/\/MediaBox \[0 0 594\.\d+ 841\.\d+\]/)

  await page.keyboard.press('Escape')
  // The preview reloads when the platform answers, which must not add a history entry.
  expect(await countSteps()).toBe(steps)
  await page.getByRole('button', { name: 'Log out' }).click()
  await page.getByRole('textbox', { name: 'Password' }).waitFor()
  expect(await page.evaluate(() => hostBridge.aqoGetStatus())).toMatchObject({ loggedIn: false })

  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'Account' }).click()
  expect(await page.getByLabel('Server').inputValue()).toBe(site.address)
})

import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { createAqoSite } from '../dev/platforms/aqo/aqoSite'
import { servePlatform } from '../dev/platforms/platform'
import { launchQem } from './harness/launchQem'

const site = await servePlatform(createAqoSite(), 0)
afterAll(() => site.close())

async function openGroup(account: string) {
  const qem = await launchQem()
  const page = await qem.firstPage()
  await page.getByTestId('nav-aqo-signin-hint').waitFor()
  await page.evaluate((login) => hostBridge.aqoLogin(login), {
    server: site.address,
    account,
    password: 'partner',
  })
  await page.getByTestId('nav-project-group-group-1').click()
  await page.getByText('I can, after lunch.').waitFor()
  return { qem, page }
}

async function write(page: Page, text: string) {
  await page.getByTestId('colab-input').fill(text)
  await page.getByTestId('colab-input').press('Enter')
}

/** Large enough for two chunks. Bytes depend on their position, to reveal misplaced chunks. */
const fileSize = 5 * 2 ** 20
const byteAt = (place: number) => (place * 31 + (place >> 12)) % 251
const pickFile = (page: Page) =>
  page.evaluate((size) => {
    const bytes = new Uint8Array(size).map((_, place) => (place * 31 + (place >> 12)) % 251)
    const files = new DataTransfer()
    files.items.add(new File([bytes], 'trucks.bin'))
    const input = document.querySelector<HTMLInputElement>('input[type=file]')
    if (!input) throw new Error('There is no way to attach a file')
    input.files = files.files
    input.dispatchEvent(new Event('change', { bubbles: true }))
  }, fileSize)

test('a group that is open in a hidden window stays unread, and the icon counts its messages', async () => {
  const { qem, page } = await openGroup('partner')
  const badge = () => qem.trace().findLast(({ call }) => call === 'app.setBadgeCount')?.args[0]
  // Two messages in other groups.
  await expect.poll(badge).toBe(2)
  await qem.act('close', 1)
  await fetch(`${site.address}/say?group=group-1&text=Are you there?`)
  await expect.poll(badge).toBe(3)
  await page.reload()
  await page.getByText('Are you there?').waitFor()

  await qem.act('tray', 'Show Window')
  await expect.poll(badge).toBe(2)
  expect(await qem.quit()).toBe(0)
})

test('two people write to each other, and a file arrives whole', async () => {
  const [mei, ada] = await Promise.all([openGroup('partner'), openGroup('ada')])
  await write(mei.page, 'Look at truck 7, @Ada Brandt')
  await ada.page.getByText('Mentioned you').waitFor()
  await write(ada.page, 'Oops')
  await mei.page.getByText('Oops').waitFor()
  // The message of the test above may be hers and as new.
  await ada.page.getByRole('button', { name: 'Recall' }).last().click()
  await mei.page.getByText('Ada Brandt recalled a message').waitFor()

  // Messages and files go to the group they were sent in, even if the sender opens another one.
  await pickFile(ada.page)
  await write(ada.page, 'With all its data')
  await ada.page.getByTestId('nav-project-group-group-3').click()
  await mei.page.getByText('With all its data').waitFor()

  const folder = join(mei.qem.home, 'Downloads', 'Qem 协作群文件')
  const download = () => mei.page.getByRole('button', { name: 'Download', exact: true }).first()
  await fetch(`${site.address}/line?speed=100`)
  await download().click()
  await expect.poll(() => readdirSync(folder)).toEqual(['trucks.bin'])
  await mei.page.reload()
  await expect.poll(() => readdirSync(folder)).toEqual([])
  await fetch(`${site.address}/line?speed=0`)

  await download().click()
  await mei.page.getByRole('button', { name: 'Show in folder' }).first().waitFor()
  const content = readFileSync(join(folder, 'trucks.bin'))
  expect(content).toHaveLength(fileSize)
  expect(content.findIndex((byte, place) => byte !== byteAt(place))).toBe(-1)

  // A message begun earlier is continued at its end.
  const draft = mei.page.getByTestId('colab-input')
  await draft.fill('See you')
  await mei.page.getByTestId('nav-project-group-group-3').click()
  await expect.poll(() => draft.inputValue()).toBe('')
  await mei.page.getByTestId('nav-project-group-group-1').click()
  await expect.poll(() => draft.inputValue()).toBe('See you')
  await mei.page.keyboard.type(' at ten')
  expect(await draft.inputValue()).toBe('See you at ten')

  // Open a search hit far above the newest messages.
  await fetch(`${site.address}/say?group=group-1&times=120`)
  await mei.page.getByTestId('nav-project-group-group-3').click()
  await mei.page.evaluate(() => {
    location.hash = '#/colab?conv=group-1&seq=2'
  })
  const isInSight = () =>
    mei.page.locator('[data-seq="2"]').evaluate((row) => {
      const { top, bottom } = row.getBoundingClientRect()
      return top > 0 && bottom < window.innerHeight
    })
  await expect.poll(isInSight).toBe(true)
  expect(await Promise.all([mei.qem.quit(), ada.qem.quit()])).toEqual([0, 0])
})

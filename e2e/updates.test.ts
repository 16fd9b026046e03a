import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { servePlatform } from '../dev/platforms/platform'
import { releaseSite } from '../dev/platforms/releases/releaseSite'
import { version } from '../package.json'
import { composerOf } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

const site = await servePlatform(releaseSite, 0)
afterAll(() => site.close())

const launchWith = (query: string, args?: string[]): Promise<Qem> =>
  launchQem({ args, env: { QEM_RELEASE_MANIFEST: `${site.address}/qem/release.json?${query}` } })

const builds = (qem: Qem) => readdirSync(join(qem.userData, 'updates'))

test('a page finds a newer release, follows its download and installs it', async () => {
  const qem = await launchWith('version=99.0.0&seconds=2')
  const page = await qem.firstPage()
  const { events, state } = await page.evaluate(async () => {
    const events: { event: string; data?: unknown }[] = []
    hostBridge.onUpdaterEvent((event) => events.push(event))
    await hostBridge.checkForUpdates()
    await hostBridge.downloadUpdate()
    return { events, state: await hostBridge.getUpdateState() }
  })
  expect(events.at(0)).toMatchObject({ event: 'update-available', data: { version: '99.0.0' } })
  const percents = events.flatMap(({ event, data }) =>
    event === 'download-progress' ? (data as { percent: number }).percent : [],
  )
  expect(percents.length).toBeGreaterThan(3)
  expect(percents).toEqual([...percents].sort((a, b) => a - b))
  expect(percents.at(-1)).toBe(100)
  expect(events.at(-1)).toMatchObject({ event: 'update-downloaded' })
  expect(state).toMatchObject({ updateAvailable: true, downloadStatus: 'downloaded' })
  expect(builds(qem)).toEqual(['Qem-99.0.0.AppImage'])

  await composerOf(page).waitFor()
  await page.evaluate(() => {
    location.hash = '#/about'
  })
  await page.getByRole('button', { name: 'Install & Restart' }).click()
  expect(await qem.ended).toBe(0)
  const file = join(qem.userData, 'updates', 'Qem-99.0.0.AppImage')
  const opened = qem.trace().filter(({ call }) => call === 'shell.openPath')
  expect(opened).toEqual([{ call: 'shell.openPath', args: [file] }])
})

test('the menu checks without a page, and says how much of a cut download came', async () => {
  const qem = await launchWith('version=99.0.0&fault=cut', ['--hidden'])
  qem.answer(`Version 99.0.0 is available (you run ${version})`, 'Download and install')
  await qem.waitFor('the menu', () =>
    qem.trace().some(({ call }) => call === 'Menu.setApplicationMenu'),
  )
  await qem.act('menu', 'Help', 'Check for Updates…')
  const box = await qem.waitFor('the error', () =>
    qem.trace().find(({ call }) => call === 'dialog.showErrorBox'),
  )
  expect(box.args).toEqual([
    'Download failed',
    expect.stringMatching(/^Download incomplete: \d+\/3000000 bytes$/),
  ])
  expect(builds(qem)).toEqual([])

  await qem.act('tray', 'Update Available...')
  const page = await qem.firstPage()
  await page.waitForURL(/#\/settings\?section=update$/)
  expect(await qem.quit()).toBe(0)
})

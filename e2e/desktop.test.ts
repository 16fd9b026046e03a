import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { ScreenCapture } from '../bridge/records/system'
import { sendMessage } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

interface MenuItem {
  label?: string
  accelerator?: string
  submenu?: MenuItem[]
}

let qem: Qem
/** A second application, which nobody uses while a schedule runs in it. */
let unattended: Qem
let dataFolder: string

beforeAll(async () => {
  dataFolder = mkdtempSync(join(tmpdir(), 'qem-data-'))
  addSchedule()
  qem = await launchQem({ env: { PATH: `${installPlayer()}:${process.env.PATH}` } })
  const env = {
    QEM_PATH_ROOT: dataFolder,
    QEM_LOCALE: 'zh-CN',
    XDG_SESSION_TYPE: 'wayland',
    XDG_CURRENT_DESKTOP: 'ubuntu:GNOME',
    DBUS_SESSION_BUS_ADDRESS: 'unix:path=/nowhere',
  }
  unattended = await launchQem({ env })
  for (const application of [qem, unattended]) {
    await application.waitFor(
      'a window',
      async () => (await application.act('windows'))[0]?.focused,
    )
  }
  await unattended.act('blur', 1)
})

afterAll(async () => {
  if (unattended.isRunning()) await unattended.quit()
  rmSync(dataFolder, { recursive: true, force: true })
})

/** Writes a schedule that runs every five seconds. */
function addSchedule(): void {
  const recipe = join(dataFolder, 'report.yaml')
  writeFileSync(recipe, 'title: "Daily report"\ndescription: A report\nprompt: Hello\n')
  writeFileSync(
    join(dataFolder, 'schedule.json'),
    JSON.stringify([{ id: 'report', source: recipe, cron: '*/5 * * * * *' }]),
  )
}

/** Installs a sound player that only logs which file it should play. Returns its folder. */
function installPlayer(): string {
  const script = `#!/bin/sh\necho "$1" >> ${join(dataFolder, 'played')}\n`
  writeFileSync(join(dataFolder, 'paplay'), script, { mode: 0o755 })
  return dataFolder
}

const calls = (application: Qem, name: string) =>
  application
    .trace()
    .filter(({ call }) => call === name)
    .map(({ args }) => args[0])

const windows = () => qem.act('windows')

test('the menu bar speaks English or the language of the user', () => {
  const fileMenu = (application: Qem) => {
    const [bar] = calls(application, 'Menu.setApplicationMenu') as MenuItem[][]
    return bar?.[0]?.submenu?.map(({ label, accelerator }) => [label, accelerator])
  }
  expect(fileMenu(qem)).toEqual([
    ['New Chat', 'CommandOrControl+T'],
    ['New Chat Window', 'CommandOrControl+N'],
    ['Open Directory...', 'CommandOrControl+O'],
    [undefined, undefined],
    ['Settings', 'CommandOrControl+,'],
    ['Quit', 'CommandOrControl+Q'],
    ['Focus Qem Window', 'CommandOrControl+Alt+G'],
    ['Quick Launcher', 'Control+Alt+I'],
  ])
  expect(fileMenu(unattended)?.map(([label]) => label)).toEqual([
    '新建聊天',
    '新建聊天窗口',
    '打开目录…',
    undefined,
    '设置',
    '退出',
    '聚焦 Qem 窗口',
    '快速启动器',
  ])
})

test('the quick launcher opens once and closes when its user turns elsewhere', async () => {
  await qem.act('shortcut', 'Control+Alt+I')
  await qem.act('menu', 'File', 'Quick Launcher')
  const launchers = async () => (await windows()).filter(({ alwaysOnTop }) => alwaysOnTop)
  expect(await launchers()).toMatchObject([
    { bounds: { x: 660, y: 320, width: 600, height: 80 }, focused: true },
  ])
  await qem.act('focus', 1)
  expect(await launchers()).toEqual([])
})

test('a menu item reaches the page of the chat in use', async () => {
  const page = await qem.firstPage()
  await page.evaluate(() =>
    hostBridge.on('set-view', (_event, view) => {
      document.title = `asked for "${view}"`
    }),
  )
  await qem.act('menu', 'File', 'New Chat')
  await expect.poll(() => page.title()).toBe('asked for ""')
})

test('the keys for menus and zoom work as people press them', async () => {
  const page = await qem.firstPage()
  const composer = page.locator('textarea')
  await composer.pressSequentially('one ')
  // Switches the keyboard layout on Windows and Linux, and must not move the focus to the menu bar.
  await page.keyboard.press('Shift+Alt')
  await composer.pressSequentially('two')
  expect(await composer.inputValue()).toBe('one two')
  await composer.fill('')

  const keys = ['Minus', 'Equal', 'Shift+Equal', 'NumpadAdd', '0']
  for (const key of keys) await page.keyboard.press(`ControlOrMeta+${key}`)
  expect(calls(qem, 'webContents.zoom')).toEqual(['out', 'in', 'in', 'in', 'reset'])
})

test('a task that fails in a minimized window is reported, though another window has the focus', async () => {
  const page = await qem.firstPage()
  const failed = 'Qem stopped with an error.'
  await sendMessage(page, 'slow error')
  await page.getByText('Line 2 of 20').waitFor()
  await qem.act('minimize', 1)
  await page.evaluate(() => hostBridge.openCollabCalendar({}))
  await qem.waitFor('a notification', () => calls(qem, 'notification.show').length > 0)
  expect(calls(qem, 'notification.show')).toMatchObject([{ title: failed }])
  await qem.act('notification', failed)
  expect(await windows()).toMatchObject([{ id: 1, minimized: false, focused: true }, {}])
  await qem.act('close', 'calendar')
})

test('the computer stays awake while an agent works, if the user wants that', async () => {
  const page = await qem.firstPage()
  const locks = () =>
    qem.trace().flatMap(({ call, args }) => (call.startsWith('powerSaveBlocker') ? args : []))
  await page.evaluate(() => hostBridge.setWakelock(true))
  await page.locator('textarea').fill('hold')
  await page.keyboard.press('Enter')
  await qem.waitFor('the wake lock', () => locks().length > 0)
  expect(locks()).toEqual(['prevent-app-suspension'])
  await page.evaluate(() => hostBridge.setWakelock(false))
  expect(locks()).toEqual(['prevent-app-suspension', 1])
  await page.evaluate(() => hostBridge.setWakelock(true))
  await page.getByRole('button', { name: 'Stop', exact: true }).click()
  await qem.waitFor('its end', () => locks().length > 3)
  expect(locks()).toEqual(['prevent-app-suspension', 1, 'prevent-app-suspension', 2])
})

test('a sound that is still playing is not started again', async () => {
  const page = await qem.firstPage()
  await page.evaluate(() => {
    for (const kind of ['message', 'notify', 'message'] as const) {
      hostBridge.playNotificationSound(kind)
    }
  })
  const played = join(dataFolder, 'played')
  await expect
    .poll(() =>
      (existsSync(played) ? readFileSync(played, 'utf8') : '').trim().split('\n').toSorted(),
    )
    .toEqual([expect.stringMatching(/message\.wav$/), expect.stringMatching(/notify\.wav$/)])
  // On Windows the page itself plays sounds, which its content policy must allow.
  const sound = readFileSync('host/resources/sounds/message.wav', 'base64')
  await page.evaluate((data) => new Audio(`data:audio/wav;base64,${data}`).play(), sound)
})

test('each app has a window of its own, and closing one leaves the others their names', async () => {
  const page = await qem.firstPage()
  const titles = async () => (await windows()).map(({ title }) => title)
  const [chat] = await titles()
  await page.evaluate(async () => {
    await hostBridge.launchApp({ name: 'my_cool-app', uri: 'ui://cool', mcpServers: ['cool'] })
    await hostBridge.launchApp({ name: 'notes', width: 300, height: 200 })
    await hostBridge.launchApp({ name: 'notes' })
    await hostBridge.openCollabCalendar({ title: '周会' })
  })
  expect(await titles()).toEqual([
    chat,
    'App: My Cool App',
    'App: Notes',
    'App: Notes',
    '协作日历 · 周会',
  ])

  const backends = await Promise.all(
    (await qem.pages()).map((page) => page.evaluate(() => hostBridge.getAcpUrl())),
  )
  const ownBackend = await page.evaluate(() => hostBridge.getAcpUrl())
  expect(backends.filter((backend) => backend === ownBackend)).toHaveLength(4)

  const [, cool, earlierNotes] = await windows()
  expect(cool?.bounds).toMatchObject({ width: 800, height: 600 })
  await qem.act('close', earlierNotes?.id ?? 0)
  await page.evaluate(() => hostBridge.closeApp('notes'))
  await expect.poll(titles).toEqual([chat, 'App: My Cool App', '协作日历 · 周会'])
})

async function openOverlay(application = qem): Promise<Page> {
  const overlay = await application.waitForPage((page) => page.url().startsWith('data:'))
  await overlay.waitForLoadState()
  return overlay
}

async function chooseRegion(overlay: Page): Promise<void> {
  await overlay.mouse.move(960, 540)
  await overlay.mouse.down()
  await overlay.mouse.move(1060, 590)
  // Releasing the button closes the overlay, perhaps before Playwright has its answer.
  await overlay.mouse.up().catch(() => {})
}

/** Size of a screenshot and the colours of its first pixel: its place, and which screen it shows. */
const describePicture = (page: Page, answer: ScreenCapture) =>
  page.evaluate(async (answer) => {
    const image = new Image()
    image.src = answer.ok ? answer.dataUrl : ''
    await image.decode()
    const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d')
    canvas?.drawImage(image, 0, 0)
    const [x, y, screen] = canvas?.getImageData(0, 0, 1, 1).data ?? []
    return { width: image.width, height: image.height, x, y, screen }
  }, answer)

test('a screenshot shows the chosen region, and the windows come back', async () => {
  const page = await qem.firstPage()
  await qem.act('focus', 1)
  const look = async () =>
    (await windows()).map(({ id, visible, focused }) => [id, visible, focused])
  const before = await look()
  const captured = page.evaluate(() => hostBridge.captureScreen())
  const overlay = await openOverlay()
  await expect
    .poll(async () => (await windows()).map(({ visible }) => visible))
    .toEqual([...before.map(() => false), true])
  const second = await page.evaluate(() => hostBridge.captureScreen())
  expect(second).toEqual({ ok: false, error: 'cancelled' })
  await chooseRegion(overlay)

  const answer = await captured
  expect(answer).toMatchObject({ ok: true })
  const picture = await describePicture(page, answer)
  // The main screen shows a test image whose colours encode the position: 128 is the middle.
  expect(picture).toEqual({ width: 100, height: 50, x: 128, y: 128, screen: 128 })
  expect(await look()).toEqual(before)
})

test('a schedule that ran in the background shows a notification, which opens its session', async () => {
  const title = '定时任务已完成'
  const notifications = () => calls(unattended, 'notification.show')
  await unattended.waitFor('a notification', () => notifications().length > 0)
  // Only the first notification counts: on a slow computer the schedule may have run again.
  expect(notifications()[0]).toEqual({ title, body: 'Daily report', silent: true })

  const page = await unattended.firstPage()
  await unattended.act('notification', title)
  await page.waitForURL(/resumeSessionId=/)
  await page.getByText('Hello').first().waitFor()
  expect(await unattended.act('windows')).toMatchObject([{ focused: true }])
})

test('on Wayland the user selects the region in a picture of the screen that they share', async () => {
  const page = await unattended.firstPage()
  const captured = page.evaluate(() => hostBridge.captureScreen())
  const overlay = await openOverlay(unattended)
  await overlay.waitForFunction(() => document.body.style.background.includes('data:image/png'))
  await chooseRegion(overlay)
  // The picture of the upright screen stands in the middle of the overlay.
  const picture = await describePicture(page, await captured)
  expect(picture).toEqual({ width: 100, height: 50, x: 128, y: 128, screen: 0 })
})

test('a screenshot taken by its shortcut brings back the window that was hidden', async () => {
  for (const { id } of (await windows()).slice(1)) await qem.act('close', id)
  await expect.poll(windows).toHaveLength(1)
  await qem.act('close', 1)
  expect(await windows()).toMatchObject([{ visible: false }])

  await qem.act('shortcut', 'Control+Shift+A')
  await chooseRegion(await openOverlay())
  await expect.poll(windows).toMatchObject([{ id: 1, visible: true, focused: true }])
})

test('the tray keeps the application alive, if the user wants that', async () => {
  const page = await qem.firstPage()
  await qem.act('close', 1)
  expect(await windows()).toMatchObject([{ visible: false }])
  await qem.act('tray', 'Show Window')
  expect(await windows()).toMatchObject([{ visible: true, focused: true }])

  await page.evaluate(() => hostBridge.setSetting('closeToTray', false))
  await qem.act('close', 1)
  expect(await qem.ended).toBe(0)
})

test('on GNOME, which shows no tray icons, no application is left running unseen', async () => {
  await unattended.act('close', 1)
  expect(await unattended.ended).toBe(0)
})

import { expect, test } from 'vitest'
import { createAqoSite } from '../dev/platforms/aqo/aqoSite'
import { servePlatform } from '../dev/platforms/platform'
import { launchQem } from './harness/launchQem'

test('urgent news of the platform reaches the desktop, and its click the list', async () => {
  const site = await servePlatform(createAqoSite(), 0)
  const qem = await launchQem()
  const page = await qem.firstPage()
  await page.getByTestId('nav-aqo-signin-hint').waitFor()
  await page.evaluate(async (server) => {
    await hostBridge.sendAqoSmsCode({ server, phone: '13800000001' })
    await hostBridge.aqoLoginSms({ server, phone: '13800000001', code: '123456' })
  }, site.address)
  await fetch(`${site.address}/notify?title=Old news`)
  const badge = page.getByTestId('aqo-unread-badge')
  await badge.getByText('1').waitFor()

  await fetch(`${site.address}/notify?title=<b>New</b> deal`)
  await fetch(`${site.address}/notify?title=Handbook&scene=announce`)
  const notifications = () => qem.trace().filter(({ call }) => call === 'notification.show')
  await qem.waitFor('a notification', () => notifications().length > 0)
  expect(notifications().map(({ args }) => args[0])).toMatchObject([{ title: 'New deal' }])
  await badge.getByText('3').waitFor()

  await qem.act('notification', 'New deal')
  const panel = page.getByTestId('aqo-notification-panel')
  await panel.getByText('Handbook').waitFor()
  await panel.getByTestId('aqo-mark-all-read').click()
  await badge.waitFor({ state: 'detached' })
  await page.keyboard.press('Escape')
  await panel.waitFor({ state: 'detached' })
  expect(await qem.quit()).toBe(0)
  site.close()
})

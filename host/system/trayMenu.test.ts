import { expect, test } from 'vitest'
import { describeTray } from './trayMenu'

const found = { updateAvailable: true }

test.each([
  ['linux', null, undefined, 'iconTray.png', 'Qem'],
  ['linux', found, undefined, 'iconTrayUpdate.png', 'Qem - Update Available'],
  ['darwin', found, undefined, 'iconTemplateUpdate.png', 'Qem - Update Available'],
  ['darwin', found, '1.2.3', 'iconTemplate.png', 'Qem'],
] as const)(
  'the tray on %s with %j and version %s',
  (platform, state, fixedVersion, image, tooltip) => {
    const tray = describeTray(state, { platform, fixedVersion })
    expect(tray).toMatchObject({ image, tooltip })
    const offers = tray.menu[0] !== 'separator' && tray.menu[0]?.action === 'openUpdatePage'
    expect(offers).toBe(image.includes('Update'))
  },
)

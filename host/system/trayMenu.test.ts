import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { languages } from '../../bridge/settings'
import { describeTray } from './trayMenu'
import { trayTexts } from './trayTexts'

const found = { updateAvailable: true }

test.each([
  ['linux', null, undefined, 'iconTray.png', 'Qem'],
  ['linux', found, undefined, 'iconTrayUpdate.png', 'Qem - Update Available'],
  ['darwin', found, undefined, 'iconTemplateUpdate.png', 'Qem - Update Available'],
  ['darwin', found, '1.2.3', 'iconTemplate.png', 'Qem'],
] as const)(
  'the tray on %s with %j and version %s',
  (platform, state, fixedVersion, image, tooltip) => {
    const tray = describeTray(state, { platform, locale: 'en', fixedVersion })
    expect(tray).toMatchObject({ image, tooltip })
    const offers = tray.menu[0] !== 'separator' && tray.menu[0]?.action === 'openUpdatePage'
    expect(offers).toBe(image.includes('Update'))
  },
)

test.each(languages.filter((language) => language !== 'system' && language !== 'en'))(
  'the settings page in %s quotes the tray entry for quitting',
  (language) => {
    const path = join(__dirname, '../../catalogues', `${language}.json`)
    const texts = JSON.parse(readFileSync(path, 'utf8'))
    const description = texts['settings.closeToTray.description'].toLowerCase()
    expect(description).toContain(trayTexts[language].quit.toLowerCase())
  },
)

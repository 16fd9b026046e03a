import type { UpdateState } from '../../bridge/records/updates'
import type { TextLocale } from '../settings/closestTranslation'
import { trayTexts } from './trayTexts'

export interface TrayEntry {
  label: string
  action: keyof (typeof trayTexts)['en']
}

export interface TrayDescription {
  /** File name of the icon. */
  image: string
  tooltip: string
  menu: (TrayEntry | 'separator')[]
}

/** Describes the tray for this update state. A build with a fixed version never offers updates. */
export function describeTray(
  state: UpdateState | null,
  {
    platform,
    locale,
    fixedVersion,
  }: { platform: NodeJS.Platform; locale: TextLocale; fixedVersion?: string },
): TrayDescription {
  const hasUpdate = !fixedVersion && state?.updateAvailable === true
  const entry = (action: TrayEntry['action']) => ({ label: trayTexts[locale][action], action })
  return {
    image: `${platform === 'darwin' ? 'iconTemplate' : 'iconTray'}${hasUpdate ? 'Update' : ''}.png`,
    tooltip: hasUpdate ? 'Qem - Update Available' : 'Qem',
    menu: [
      ...(hasUpdate ? [entry('openUpdatePage')] : []),
      entry('showAllWindows'),
      'separator',
      entry('quit'),
    ],
  }
}

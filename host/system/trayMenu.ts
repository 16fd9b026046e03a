import type { UpdateState } from '../../bridge/records/updates'

export interface TrayEntry {
  label: string
  action: 'openUpdatePage' | 'showAllWindows' | 'quit'
}

export interface TrayDescription {
  /** The picture's file name. */
  image: string
  tooltip: string
  menu: (TrayEntry | 'separator')[]
}

/** The tray for what is known of updates. A build with a fixed version never offers one. */
export function describeTray(
  state: UpdateState | null,
  { platform, fixedVersion }: { platform: NodeJS.Platform; fixedVersion?: string },
): TrayDescription {
  const hasUpdate = !fixedVersion && state?.updateAvailable === true
  const offer: TrayEntry = { label: 'Update Available...', action: 'openUpdatePage' }
  return {
    image: `${platform === 'darwin' ? 'iconTemplate' : 'iconTray'}${hasUpdate ? 'Update' : ''}.png`,
    tooltip: hasUpdate ? 'Qem - Update Available' : 'Qem',
    menu: [
      ...(hasUpdate ? [offer] : []),
      { label: 'Show Window', action: 'showAllWindows' },
      'separator',
      { label: 'Quit', action: 'quit' },
    ],
  }
}

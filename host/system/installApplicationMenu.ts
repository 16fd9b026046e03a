import {
  app,
  type BaseWindow,
  BrowserWindow,
  Menu,
  MenuItem,
  type MenuItemConstructorOptions,
} from 'electron'
import type { HostEventName, HostEvents } from '../../bridge/hostEvents'
import { promptOpenDirectory } from '../app/openDirectory'
import { listRecentDirs } from '../files/recentDirs'
import { log } from '../log'
import { appLocale } from '../settings/appLocale'
import { effectiveShortcuts, loadSettings } from '../settings/settings'
import { rescueUpdateCheck } from '../updates/menuUpdateCheck'
import { focusBestWindow, openNewChatWindow } from '../windows/bringForward'
import { isChatWindow } from '../windows/chatWindows'
import { openQuickLauncher } from '../windows/launcher/launcherWindow'
import { sendWhenReady } from '../windows/sendWhenReady'
import { withoutUnknownKeys } from './accelerators'
import { applicationMenu } from './applicationMenu'
import { translateMenuLabel } from './menuTranslations'

type Item = MenuItemConstructorOptions

/** Builds the menus from the current shortcuts, language and recent folders. */
export async function installApplicationMenu(): Promise<void> {
  const standard = {
    app: standardItems('appMenu'),
    file: standardItems('fileMenu'),
    edit: standardItems('editMenu'),
    view: standardItems('viewMenu'),
    window: standardItems('windowMenu'),
  }
  const facts = {
    platform: process.platform,
    shortcuts: withoutUnknownKeys(effectiveShortcuts(loadSettings())),
    recentDirs: await listRecentDirs(),
    version: process.env.QEM_VERSION || app.getVersion(),
  }
  const template = applicationMenu(standard, facts, {
    tellChat,
    newChatWindow: openNewChatWindow,
    openDirectory: promptOpenDirectory,
    focusWindow: focusBestWindow,
    quickLauncher: openQuickLauncher,
    checkForUpdates: rescueUpdateCheck,
    keepOnTop,
  })
  const locale = appLocale()
  Menu.setApplicationMenu(Menu.buildFromTemplate(template.map((item) => translated(item, locale))))
  app.dock?.setMenu(
    Menu.buildFromTemplate([
      {
        label: translateMenuLabel('New Window', locale),
        click: () => openNewChatWindow(),
      },
    ]),
  )
}

const standardItems = (role: Item['role']): Item[] => itemsOf(new MenuItem({ role }))

const itemsOf = ({ submenu }: MenuItem): Item[] =>
  (submenu?.items ?? []).map((item) => ({
    label: item.label,
    role: item.role,
    type: item.type,
    ...(item.submenu && { submenu: itemsOf(item) }),
  }))

function translated(item: Item, locale: string | undefined): Item {
  const { submenu } = item
  const label = item.label ?? new MenuItem({ role: item.role }).label
  return {
    ...item,
    label: translateMenuLabel(label, locale),
    ...(Array.isArray(submenu) && { submenu: submenu.map((inner) => translated(inner, locale)) }),
  }
}

/** Only chat windows have these views; any other focused window ignores the command. */
function tellChat<Name extends HostEventName>(name: Name, ...values: HostEvents[Name]): void {
  const window = BrowserWindow.getFocusedWindow()
  if (window && isChatWindow(window)) sendWhenReady(window, name, ...values)
}

function keepOnTop(window: BaseWindow | undefined, onTop: boolean): void {
  if (!window) return
  window.setAlwaysOnTop(onTop, 'floating')
  log.info(`[Main] Set always-on-top to ${onTop} for window ${window.id}`)
}

import type { BaseWindow, MenuItemConstructorOptions } from 'electron'
import type { HostEventName, HostEvents } from '../../bridge/hostEvents'
import type { KeyboardShortcuts } from '../../bridge/settings'

type Item = MenuItemConstructorOptions

/** Default items of each menu, as the runtime creates them. */
type StandardMenus = Record<'app' | 'file' | 'edit' | 'view' | 'window', Item[]>

interface MenuFacts {
  platform: NodeJS.Platform
  shortcuts: KeyboardShortcuts
  recentDirs: string[]
  version: string
}

interface MenuActions {
  /** Sends an event to the page of the focused chat window. */
  tellChat<Name extends HostEventName>(name: Name, ...values: HostEvents[Name]): void
  newChatWindow(dir?: string): void
  openDirectory(): void
  focusWindow(): void
  quickLauncher(): void
  checkForUpdates(): void
  keepOnTop(window: BaseWindow | undefined, onTop: boolean): void
}

const separator: Item = { type: 'separator' }

/** Omits the item when its shortcut is switched off, as it only exists to show that. */
const withShortcut = (accelerator: string | null, item: Item): Item[] =>
  accelerator ? [{ ...item, accelerator }] : []

export function applicationMenu(
  standard: StandardMenus,
  facts: MenuFacts,
  actions: MenuActions,
): Item[] {
  const isMac = facts.platform === 'darwin'
  const menus: Item[] = [
    { role: 'fileMenu', submenu: fileMenu(standard.file, facts, actions) },
    { role: 'editMenu', submenu: editMenu(standard.edit, facts, actions) },
    { role: 'viewMenu', submenu: viewMenu(standard.view, facts, actions) },
    { role: 'windowMenu', submenu: windowMenu(standard.window, facts, actions) },
    { role: 'help', submenu: isMac ? [] : helpMenu(facts, actions) },
  ]
  if (!isMac) return menus
  return [{ role: 'appMenu', submenu: macAppMenu(standard.app, facts, actions) }, ...menus]
}

const checkForUpdates = (actions: MenuActions): Item => ({
  label: 'Check for Updates…',
  click: () => actions.checkForUpdates(),
})

const settingsItem = ({ shortcuts }: MenuFacts, { tellChat }: MenuActions): Item[] =>
  withShortcut(shortcuts.settings, {
    label: 'Settings',
    click: () => tellChat('set-view', 'settings'),
  })

function macAppMenu([about = separator, ...rest]: Item[], facts: MenuFacts, actions: MenuActions) {
  const settings = settingsItem(facts, actions)
  const ours = settings.length > 0 ? [separator, ...settings] : []
  return [about, ...ours, checkForUpdates(actions), ...rest]
}

function fileMenu(standard: Item[], facts: MenuFacts, actions: MenuActions): Item[] {
  const { shortcuts, recentDirs } = facts
  const opening = [
    ...withShortcut(shortcuts.newChat, {
      label: 'New Chat',
      click: () => actions.tellChat('set-view', ''),
    }),
    ...withShortcut(shortcuts.newChatWindow, {
      label: 'New Chat Window',
      click: () => actions.newChatWindow(),
    }),
    ...withShortcut(shortcuts.openDirectory, {
      label: 'Open Directory...',
      click: () => actions.openDirectory(),
    }),
  ]
  if (recentDirs.length > 0) {
    const submenu = recentDirs.map((dir) => ({
      label: dir,
      click: () => actions.newChatWindow(dir),
    }))
    opening.push({ label: 'Recent Directories', submenu })
  }
  return [
    ...opening,
    ...(opening.length > 0 ? [separator] : []),
    ...(facts.platform === 'darwin' ? [] : settingsItem(facts, actions)),
    ...standard,
    ...withShortcut(shortcuts.focusWindow, {
      label: 'Focus Qem Window',
      click: () => actions.focusWindow(),
    }),
    ...withShortcut(shortcuts.quickLauncher, {
      label: 'Quick Launcher',
      click: () => actions.quickLauncher(),
    }),
  ]
}

function editMenu(standard: Item[], facts: MenuFacts, { tellChat }: MenuActions): Item[] {
  const { find, findNext, findPrevious } = facts.shortcuts
  const finding: Item[] = [
    { label: 'Find…', accelerator: find || undefined, click: () => tellChat('find-command') },
    { label: 'Find Next', accelerator: findNext || undefined, click: () => tellChat('find-next') },
    {
      label: 'Find Previous',
      accelerator: findPrevious || undefined,
      click: () => tellChat('find-previous'),
    },
  ]
  if (facts.platform === 'darwin') {
    finding.push({
      label: 'Use Selection for Find',
      accelerator: 'Command+E',
      click: () => tellChat('use-selection-find'),
    })
  }
  const afterSelectAll = standard.findIndex(({ label }) => label === 'Select All') + 1
  return standard.toSpliced(afterSelectAll, 0, { label: 'Find', submenu: finding })
}

function viewMenu(standard: Item[], { shortcuts }: MenuFacts, { tellChat }: MenuActions): Item[] {
  const navigation = withShortcut(shortcuts.toggleNavigation, {
    label: 'Toggle Navigation',
    click: () => tellChat('toggle-navigation'),
  })
  return [
    ...standard,
    ...moreZoomKeys,
    ...(navigation.length > 0 ? [separator, ...navigation] : []),
  ]
}

/** The default item for zooming in needs Shift, unlike the one for zooming out. */
const moreZoomKeys = ['CommandOrControl+=', 'CommandOrControl+numadd'].map(
  (accelerator): Item => ({ role: 'zoomIn', accelerator, visible: false }),
)

function windowMenu(standard: Item[], { shortcuts }: MenuFacts, actions: MenuActions): Item[] {
  return [
    ...standard,
    ...withShortcut(shortcuts.alwaysOnTop, {
      label: 'Always on Top',
      type: 'checkbox',
      click: ({ checked }, window) => actions.keepOnTop(window, checked),
    }),
  ]
}

const helpMenu = ({ version }: MenuFacts, actions: MenuActions): Item[] => [
  checkForUpdates(actions),
  { label: 'About Qem', submenu: [{ label: `Version ${version}`, enabled: false }] },
]

import type { MenuItemConstructorOptions } from 'electron'
import { expect, test } from 'vitest'
import { defaultKeyboardShortcuts, type KeyboardShortcuts } from '../../bridge/settings'
import { applicationMenu } from './applicationMenu'

const items = (...labels: string[]): MenuItemConstructorOptions[] =>
  labels.map((label) => (label === '-' ? { type: 'separator' } : { label }))

const standard = {
  app: items('About Qem', '-', 'Services'),
  file: items('Close Window'),
  edit: items('Copy', 'Select All', 'Speech'),
  view: items('Reload'),
  window: items('Minimize'),
}
const none = Object.fromEntries(
  Object.keys(defaultKeyboardShortcuts).map((action) => [action, null]),
) as unknown as KeyboardShortcuts

/** Returns the menu bar of macOS as lines such as "File: New Chat, -, Close Window". */
function macMenus(shortcuts: Readonly<KeyboardShortcuts>, recentDirs: string[] = []): string[] {
  const act = () => {}
  const actions = {
    tellChat: act,
    newChatWindow: act,
    openDirectory: act,
    focusWindow: act,
    quickLauncher: act,
    checkForUpdates: act,
    keepOnTop: act,
  }
  const facts = { platform: 'darwin' as const, shortcuts, recentDirs, version: '1.2.3' }
  const write = (item: MenuItemConstructorOptions): string => {
    const inner = Array.isArray(item.submenu)
      ? ` (${item.submenu
          .filter(({ visible }) => visible !== false)
          .map(write)
          .join(', ')})`
      : ''
    return `${item.label ?? item.role ?? '-'}${inner}`
  }
  return applicationMenu(standard, facts, actions).map(write)
}

test('the menus contain our items beside the default ones', () => {
  expect(macMenus(defaultKeyboardShortcuts, ['/home/ann'])).toEqual([
    'appMenu (About Qem, -, Settings, Check for Updates…, -, Services)',
    'fileMenu (New Chat, New Chat Window, Open Directory..., Recent Directories (/home/ann), -, Close Window, Focus Qem Window, Quick Launcher)',
    'editMenu (Copy, Select All, Find (Find…, Find Next, Find Previous, Use Selection for Find), Speech)',
    'viewMenu (Reload, -, Toggle Navigation)',
    'windowMenu (Minimize, Always on Top)',
    'help ()',
  ])
})

test('items whose shortcuts are switched off disappear, except those for finding text', () => {
  expect(macMenus(none)).toEqual([
    'appMenu (About Qem, Check for Updates…, -, Services)',
    'fileMenu (Close Window)',
    'editMenu (Copy, Select All, Find (Find…, Find Next, Find Previous, Use Selection for Find), Speech)',
    'viewMenu (Reload)',
    'windowMenu (Minimize)',
    'help ()',
  ])
})

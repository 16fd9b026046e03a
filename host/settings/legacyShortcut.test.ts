import { expect, test } from 'vitest'
import { shortcutsFromLegacy } from './legacyShortcut'

test.each([
  ['CommandOrControl+Alt+G', 'CommandOrControl+Alt+Shift+G'],
  ['Control+g', 'Control+Shift+g'],
  ['Control+Shift+G', 'Control+Shift+G'],
  ['Control+Alt+K', 'Control+Alt+K'],
  [null, null],
])('the single hotkey %s gives the launcher %s', (globalShortcut, quickLauncher) => {
  expect(shortcutsFromLegacy({ globalShortcut })).toMatchObject({
    focusWindow: globalShortcut,
    quickLauncher,
    newChat: 'CommandOrControl+T',
  })
})

test('shortcuts that are already stored stay as they are', () => {
  expect(shortcutsFromLegacy({ globalShortcut: 'F1', keyboardShortcuts: {} })).toBeUndefined()
  expect(shortcutsFromLegacy({})).toBeUndefined()
})

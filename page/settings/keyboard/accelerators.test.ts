/*
 * Checks how key presses become accelerators, and how accelerators are compared, reassigned and
 * shown by platform and language.
 */
import { expect, test, vi } from 'vitest'
import { defaultKeyboardShortcuts } from '../../../bridge/settings'
import { formatShortcutForDisplay, toAccelerator } from './accelerators'
import { assignShortcut, findConflict } from './shortcutConflicts'

/**
 * Builds just the fields that toAccelerator reads; a modifier that is not listed counts as up.
 */
const press = (key: string, code: string, ...modifiers: string[]) => ({
  key,
  code,
  ctrlKey: modifiers.includes('ctrl'),
  metaKey: modifiers.includes('meta'),
  altKey: modifiers.includes('alt'),
  shiftKey: modifiers.includes('shift'),
})

// A letter comes from the character: "z" on KeyY gives Z. Other characters come from the position,
// so "!" on Digit1 gives Shift+1.
test.each([
  [press('!', 'Digit1', 'shift'), 'Shift+1'],
  [press('å', 'KeyA', 'alt'), 'Alt+A'],
  [press('_', 'Minus', 'shift', 'ctrl'), 'CommandOrControl+Shift+-'],
  [press('k', 'KeyK', 'meta'), 'CommandOrControl+K'],
  [press('z', 'KeyY', 'ctrl'), 'CommandOrControl+Z'],
  [press('M', 'Semicolon', 'shift', 'ctrl'), 'CommandOrControl+Shift+M'],
  [press('+', 'NumpadAdd', 'ctrl'), 'CommandOrControl+Plus'],
  [press('Escape', 'Escape'), 'Esc'],
  [press('F5', 'F5'), 'F5'],
  [press('ArrowUp', 'ArrowUp', 'ctrl', 'alt'), 'CommandOrControl+Alt+Up'],
  [press('Control', 'ControlLeft', 'ctrl'), undefined],
])('%o has the accelerator %s', (pressed, accelerator) => {
  expect(toAccelerator(pressed)).toBe(accelerator)
})

test.each([
  ['linux', 'en', 'screenshot', 'Ctrl+Shift+A'],
  ['linux', 'de', 'screenshot', 'Strg+Shift+A'],
  ['darwin', 'de', undefined, '⌘+⇧+A'],
])('shortcuts are compared and shown for %s in %s', (platform, language, conflict, shown) => {
  // Has to be set before formatting, as the name of the Control key follows the page's language.
  document.documentElement.lang = language
  vi.stubGlobal('hostBridge', { platform })
  const keys = 'CommandOrControl+Shift+A'
  expect(findConflict(defaultKeyboardShortcuts, 'find', keys)).toBe(conflict)
  expect(formatShortcutForDisplay(keys)).toBe(shown)
  const assigned = assignShortcut(defaultKeyboardShortcuts, 'find', keys)
  // On Linux the screenshot keys are the same as the new ones and are taken away. On macOS Control
  // and Command differ, so both actions keep theirs.
  expect(assigned).toMatchObject({ find: keys, screenshot: conflict ? null : 'Control+Shift+A' })
})

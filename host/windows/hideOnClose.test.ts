import { expect, test } from 'vitest'
import { shouldHideOnClose } from './hideOnClose'

const lastWindow = {
  settings: { closeToTray: true, showDockIcon: true },
  quitting: false,
  hasBackend: true,
  otherChats: 0,
  hasTray: true,
  platform: 'linux' as NodeJS.Platform,
}
const noDock = { closeToTray: true, showDockIcon: false }

test.each([
  ['the tray keeps it', {}, true],
  ['the application quits', { quitting: true }, false],
  ['the user wants it closed', { settings: { closeToTray: false, showDockIcon: true } }, false],
  ['another chat is open', { otherChats: 1 }, false],
  ['its backend has ended', { hasBackend: false }, false],
  ['there is no tray', { hasTray: false }, false],
  ['the dock keeps it', { hasTray: false, platform: 'darwin' as const }, true],
  ['nothing keeps it', { hasTray: false, platform: 'darwin' as const, settings: noDock }, false],
])('a closing window hides or not when %s', (_case, change, expected) => {
  expect(shouldHideOnClose({ ...lastWindow, ...change })).toBe(expected)
})

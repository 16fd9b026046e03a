import { expect, test } from 'vitest'
import { shouldHideOnClose } from './hideOnClose'

const lastWindow = {
  settings: { closeToTray: true, showDockIcon: true },
  quitting: false,
  hasBackend: true,
  isAgentWorking: false,
  otherChats: [],
  hasTray: () => true,
  platform: 'linux' as NodeJS.Platform,
}
const no = () => false
const open = { isHidden: false }
const hidden = { isHidden: true }
const noDock = { closeToTray: true, showDockIcon: false }

test.each([
  ['there is a tray icon', {}, true],
  ['the application quits', { quitting: true }, false],
  ['the user wants it closed', { settings: { closeToTray: false, showDockIcon: true } }, false],
  ['another chat is open', { isAgentWorking: true, otherChats: [open, hidden] }, false],
  ['another chat is hidden', { otherChats: [hidden] }, false],
  [
    'its agent works and another chat is hidden',
    { isAgentWorking: true, otherChats: [hidden] },
    true,
  ],
  ['its backend has ended', { hasBackend: false }, false],
  ['there is no tray', { hasTray: no }, false],
  ['there is only a dock icon', { hasTray: no, platform: 'darwin' as const }, true],
  ['there is no icon', { hasTray: no, platform: 'darwin' as const, settings: noDock }, false],
])('whether a closing window hides when %s', (_case, change, expected) => {
  expect(shouldHideOnClose({ ...lastWindow, ...change })).toBe(expected)
})

import { expect, test } from 'vitest'
import { systemIdentity } from './runtime'

test.each([
  ['win32', true, { userModelId: 'example.qem.desktop', opensLinks: true }],
  ['win32', false, { userModelId: 'C:\\electron.exe', opensLinks: false }],
  ['darwin', false, { userModelId: 'example.qem.desktop', opensLinks: true }],
  ['linux', false, { userModelId: 'example.qem.desktop', opensLinks: false }],
] as const)('what %s knows of the application, packaged: %s', (platform, isPackaged, expected) => {
  expect(systemIdentity(platform, isPackaged, 'C:\\electron.exe')).toEqual(expected)
})

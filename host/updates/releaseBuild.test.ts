/*
 * Checks which build a platform gets and which file name its address leads to, including names
 * that must not point outside the download folder.
 */
import { expect, test } from 'vitest'
import { releaseBuild } from './releaseBuild'

// Encoded separators are decoded before the last part is taken, so "..%5C..%5Cqem.exe" leaves just
// "qem.exe".
test.each([
  ['https://qem.example/files/Qem%205.0.0.AppImage?a=b', 'Qem 5.0.0.AppImage'],
  ['https://qem.example/..%2F..%2Fetc%2Fqem.AppImage', 'qem.AppImage'],
  ['https://qem.example/..%5C..%5Cqem.exe', 'qem.exe'],
  ['https://qem.example/100%.AppImage', '100%.AppImage'],
  ['https://qem.example/files/', undefined],
  ['https://qem.example/a%2F..', undefined],
  ['https://qem.example/a%2F.', undefined],
])('%s is stored as %s', (url, fileName) => {
  const linux = { platform: 'linux', arch: 'x64' } as const
  expect(releaseBuild({ ubuntuX64: { url } }, linux)?.fileName).toBe(fileName)
})

test.each([
  ['darwin', 'arm64', 'macArm'],
  ['darwin', 'x64', 'macIntel'],
  ['win32', 'arm64', 'windowsX64'],
  ['linux', 'x64', 'ubuntuX64'],
  ['linux', 'arm64', undefined],
] as const)('%s on %s gets the build %s', (platform, arch, build) => {
  const names = ['macArm', 'macIntel', 'windowsX64', 'ubuntuX64']
  // Each address ends in its build's name, so the file name tells which entry was picked.
  const manifest = Object.fromEntries(names.map((name) => [name, { url: `https://a/${name}` }]))
  expect(releaseBuild(manifest, { platform, arch })?.fileName).toBe(build)
})

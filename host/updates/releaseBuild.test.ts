import { expect, test } from 'vitest'
import { releaseBuild } from './releaseBuild'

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

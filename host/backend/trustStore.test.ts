import { expect, test } from 'vitest'
import { CertificateTrustStore } from './trustStore'

const first = `sha256/${Buffer.alloc(32, 0xab).toString('base64')}`
const firstAsHex = Array(32).fill('ab').join(':')
const second = `sha256/${Buffer.alloc(32, 0xcd).toString('base64')}`

test('an unpinned host keeps to the first certificate it shows', () => {
  const store = new CertificateTrustStore()
  const { release } = store.trustHost('Server.example', null)
  expect(store.verifyHostFingerprint('server.example', first)).toBe(true)
  expect(store.verifyHostFingerprint('server.example', second)).toBe(false)
  expect(store.verifyHostFingerprint('server.example', firstAsHex)).toBe(true)
  release()
  expect(store.isTrustedHost('server.example')).toBe(false)
})

test.each([
  { written: firstAsHex, matches: true },
  { written: firstAsHex.toUpperCase(), matches: true },
  { written: first, matches: true },
  { written: firstAsHex.replaceAll(':', ''), matches: false },
])('a fingerprint configured as $written matches: $matches', ({ written, matches }) => {
  const store = new CertificateTrustStore()
  store.trustHost('[::1]', written)
  expect(store.verifyHostFingerprint('::1', first)).toBe(matches)
  expect(store.verifyHostFingerprint('::1', second)).toBe(false)
})

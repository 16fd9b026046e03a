/*
 * Feeds the trust store fingerprints in the runtime's format and checks its three outcomes: a
 * configured fingerprint decides alone, a known or system-trusted certificate passes silently, and
 * a changed one waits for the user. Plain maps and functions take the place of the saved file and
 * the dialog.
 */
import { setImmediate as nextTurn } from 'node:timers/promises'
import { expect, test, vi } from 'vitest'
import { CertificateTrustStore, systemTrusted } from './certificateTrustStore'

/**
 * The same 32 bytes in both notations: the runtime's Base64, and the "AB:AB:…" that the store
 * compares and records.
 */
const first = `sha256/${Buffer.alloc(32, 0xab).toString('base64')}`
const firstAsHex = Array(32).fill('AB').join(':')
const second = `sha256/${Buffer.alloc(32, 0xcd).toString('base64')}`
const secondAsHex = Array(32).fill('CD').join(':')
const origin = 'https://site.example'

// Upper and lower case and the Base64 form are brought to one notation. Hex without colons is only
// put in upper case, so it never equals the form with colons.
test.each([
  { written: firstAsHex.toLowerCase(), matches: true },
  { written: firstAsHex, matches: true },
  { written: first, matches: true },
  { written: firstAsHex.replaceAll(':', ''), matches: false },
])('a fingerprint configured as $written matches: $matches', async ({ written, matches }) => {
  const store = new CertificateTrustStore()
  store.trustHost('[::1]', written)
  expect(await store.verifyHostFingerprint('::1', first)).toBe(matches)
  // Approval by the system does not replace a configured fingerprint: no site is registered for
  // this host, so nothing else can accept it.
  expect(await store.verifyHostFingerprint('::1', second, true)).toBe(false)
})

test('a request is repeated once the user has accepted the certificate', async () => {
  let decide = (_isTrusted: boolean) => {}
  const decision = new Promise<boolean>((resolve) => {
    decide = resolve
  })
  const store = new CertificateTrustStore(new Map([[origin, secondAsHex]]), () => decision)
  store.trustSite(origin)
  const connect = vi.fn(async () => {
    const verdict = store.verifyHostFingerprint('site.example', first)
    // While the user is still deciding, the next turn of the event loop wins the race and the
    // request fails, as it would on a timeout.
    return { ok: await Promise.race([verdict, nextTurn(false)]) }
  })
  const answer = store.withTrust(connect)
  // The answer must come after the first failure, so that only a repeated request can succeed.
  await vi.waitFor(() => expect(connect).toHaveResolvedWith({ ok: false }))
  decide(true)
  expect(await answer).toEqual({ ok: true })
  // Nothing was newly accepted during this call, so the failure is returned without a second
  // attempt.
  expect(await store.withTrust(async () => ({ ok: false }))).toEqual({ ok: false })
})

test.each([
  { shows: 'any certificate at first', known: undefined, system: false, asked: false, ok: true },
  { shows: 'the known one', known: firstAsHex, system: false, asked: false, ok: true },
  { shows: 'another one', known: secondAsHex, system: false, asked: true, ok: false },
  {
    shows: 'one that the system accepts',
    known: secondAsHex,
    system: true,
    asked: false,
    ok: true,
  },
  { shows: 'one of its own again', known: systemTrusted, system: false, asked: true, ok: false },
])('a site that shows $shows is trusted: $ok', async ({ known, system, asked, ok }) => {
  const certificates = new Map(known ? [[origin, known]] : [])
  const ask = vi.fn(async () => false)
  const store = new CertificateTrustStore(certificates, ask)
  const release = store.trustSite(`${origin}/qem`)
  // The host is written with a capital, as the comparison must ignore case.
  expect(await store.verifyHostFingerprint('Site.example', first, system)).toBe(ok)
  expect(ask.mock.calls).toEqual(asked ? [[{ origin, known, presented: firstAsHex }]] : [])
  const kept = system ? systemTrusted : firstAsHex
  // A refusal leaves the old record in place, so a site that returns to its former certificate is
  // accepted without a question.
  expect(certificates.get(origin)).toBe(ok ? kept : known)
  release()
  expect(store.isTrustedHost('site.example')).toBe(false)
})

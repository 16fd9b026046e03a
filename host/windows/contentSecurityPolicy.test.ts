import { expect, test } from 'vitest'
import { buildWindowContentSecurityPolicy, registerAcpOrigin } from './contentSecurityPolicy'

const none = { enabled: false, url: '' }
const upgrade = 'upgrade-insecure-requests;'
const targets = (policy: string) => policy.match(/connect-src ([^;]*);/)?.[1]?.split(' ') ?? []

test.each([
  [
    'https://site.example:8443/base',
    ['https://site.example:8443', 'wss://site.example:8443'],
    true,
  ],
  ['http://site.example/', ['http://site.example', 'ws://site.example'], false],
  ['no address', [], true],
])('the policy allows the external backend %s', (url, origins, upgrades) => {
  const policy = buildWindowContentSecurityPolicy({ enabled: true, url })
  const local = targets(buildWindowContentSecurityPolicy(none))
  expect(targets(policy)).toEqual([...local, ...origins])
  expect(policy.endsWith(upgrade)).toBe(upgrades)
})

test('a backend stays reachable until the last window has released it', () => {
  const first = registerAcpOrigin('ws://site.example/acp?token=secret')
  const second = registerAcpOrigin('ws://site.example/acp?token=secret')
  first.release()
  const policy = buildWindowContentSecurityPolicy(none)
  expect(targets(policy).at(-1)).toBe('ws://site.example')
  expect(policy).not.toContain(upgrade)

  second.release()
  expect(buildWindowContentSecurityPolicy(none)).not.toContain('site.example')
})

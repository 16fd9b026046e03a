import { expect, test } from 'vitest'
import { answerRequests } from '../web/testServers'
import { discoverHoxSites, listNeighbours } from './discover'
import { signInHoxSite } from './signIn'
import { fetchHoxMenu } from './workbenchMenu'

const answers = (status: number, body: unknown) =>
  answerRequests(() => Response.json(body, { status }))

const signIn = (base = 'site.test/qem') =>
  signInHoxSite({ base, account: 'partner', password: 'partner' })

test('signing in returns the secret of the backend that the site names', async () => {
  const sent = answers(200, { qem_secret: 's', qem_url: ' https://agent.test/ ', user: { id: 1 } })
  const qemBase = 'https://agent.test'
  expect(await signIn()).toMatchObject({ ok: true, secret: 's', qemBase, user: {} })
  expect(sent.mock.lastCall?.[0]).toBe('http://site.test/context/v1/auth/desktop')
  answers(200, { qem_secret: 's' })
  expect(await signIn()).toMatchObject({ ok: true, qemBase: 'http://site.test/qem' })
})

test.each([
  [404, {}, 'unsupported', 'desktop-endpoint-missing'],
  [401, { code: 'unauthorized' }, 'unsupported', 'desktop-endpoint-missing'],
  [403, { detail: 'Not Authenticated' }, 'unsupported', 'desktop-endpoint-missing'],
  [401, { detail: 'Wrong password' }, 'unauthorized', 'Wrong password'],
  [401, [], 'unauthorized', 'HTTP 401'],
  [500, {}, 'unreachable', 'HTTP 500'],
  [200, { qem_secret: '' }, 'unsupported', 'empty-secret'],
])('a sign-in answered with %i and %j is %s', async (status, body, code, error) => {
  answers(status, body)
  expect(await signIn()).toEqual({ ok: false, code, error, hoxBase: 'http://site.test' })
})

test('a menu without the right secret or without content is an error', async () => {
  const site = { url: 'site.test/qem', secret: 's' }
  const sent = answers(200, { view: 'build', role: 1, sections: [{ key: 'a' }] })
  expect(await fetchHoxMenu(site)).toEqual({ ok: true, view: 'build', sections: [{ key: 'a' }] })
  expect(sent.mock.lastCall?.[1].headers).toMatchObject({ authorization: 'Bearer s' })
  answers(200, { sections: [] })
  expect(await fetchHoxMenu(site)).toEqual({ ok: false, error: 'empty-menu' })
  answers(403, {})
  expect(await fetchHoxMenu(site)).toEqual({ ok: false, error: 'unauthorized' })
  expect(await fetchHoxMenu({ url: ' ' })).toEqual({ ok: false, error: 'not-configured' })
})

test('sites are recognised by their status, other web servers are ignored', async () => {
  const statuses: Record<string, Response> = {
    'http://10.0.0.7:18080/qem/status': Response.json({ status: 'ok' }),
    'http://10.0.0.8:8098/desk/status': Response.json({ service: 'desk' }),
    'http://10.0.0.9:3284/status': new Response('<html>'),
  }
  answerRequests((address) => {
    const status = statuses[address]
    if (!status) throw new Error('ECONNREFUSED')
    return status.clone()
  })
  const found = await discoverHoxSites(['10.0.0.7', '10.0.0.8', '10.0.0.9'])
  expect(found.map(({ qemBase }) => qemBase).sort()).toEqual([
    'http://10.0.0.7:18080/qem',
    'http://10.0.0.8:8098',
    'http://10.0.0.8:8098/qem',
  ])
})

test('every local network is searched once', () => {
  const at = (address: string, internal = false) => {
    return { address, internal, family: 'IPv4' as const, netmask: '', mac: '', cidr: null }
  }
  const hosts = listNeighbours({
    lo: [at('127.0.0.1', true)],
    wlan: [at('10.0.0.7'), at('10.0.0.8')],
    lan: [at('192.168.1.2')],
  })
  expect(hosts).toHaveLength(1 + 2 * 254)
  expect(hosts.slice(0, 2)).toEqual(['127.0.0.1', '10.0.0.1'])
  expect(hosts.at(-1)).toBe('192.168.1.254')
})

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import { adapterVersion } from './adapterPackages'
import { connectAccount, identityKey } from './connectAccount'
import { aqoApiUrl } from './serverAddress'
import { createConfig, entryOf, installed, server, stubAdapterHost } from './testConfig'
import {
  ensureAqoMcpExtension,
  ensureHoxMcpExtension,
  installAdapter,
  installAndEnableAdapter,
  removePlaintextToken,
  saveAdapterAccess,
  updateAdapters,
} from './updateAdapters'

const upsertConfig = vi.hoisted(() => vi.fn(async (_key: string, _value: unknown) => {}))
vi.mock('../../core/config/configValues', () => ({ upsertConfig }))

beforeEach(() => {
  localStorage.clear()
  upsertConfig.mockClear()
})

const packed = { cmd: 'npx', args: ['-y', `${server}/mcp/dist/aqo-mcp-0.2.0.tgz`] }
const [old, newer] = [entryOf('aqo-mcp', '0.2.0'), entryOf('aqo-mcp', '0.3.0')]

interface Update {
  name: string
  extension?: ConfiguredExtension
  published?: string
  broken?: string[]
  starts: string
}

test.each<Update>([
  { name: 'a newer version', starts: newer },
  {
    name: 'a package that is run from its address',
    starts: newer,
    extension: installed('aqo-mcp', '', packed),
  },
  {
    name: 'a newer version than one of another name',
    starts: newer,
    extension: installed('aqo-mcp', '0.2.0', { name: 'AQO', configKey: 'aqo' }),
  },
  { name: 'an older version', published: '0.1.0', starts: old },
  { name: 'no version at all', published: '', starts: old },
  { name: 'a version that does not start', broken: [newer], starts: old },
  { name: 'a version that starts no worse', broken: [old, newer], starts: newer },
])('when the server has $name the agent starts $starts', async (update) => {
  const { extension = installed('aqo-mcp', '0.2.0'), published = '0.3.0', broken, starts } = update
  stubAdapterHost({ published: { aqoMcp: published }, broken })
  const config = createConfig([extension])
  expect(await ensureAqoMcpExtension(server, config)).toBe(starts === newer)
  expect(config.extensions).toMatchObject([{ name: 'Kestro AQO', enabled: true, args: [starts] }])
  expect(await ensureAqoMcpExtension(server, config)).toBe(false)
})

test("an update keeps the user's settings for the tools", async () => {
  stubAdapterHost({ published: { aqoMcp: '0.3.0' } })
  const choice = { enabled: false, timeout: 900, available_tools: ['list_deals'] }
  const config = createConfig([installed('aqo-mcp', '0.2.0', choice)])
  expect(await ensureAqoMcpExtension(server, config)).toBe(true)
  expect(config.extensions).toMatchObject([{ args: [newer], ...choice }])

  // Someone who presses an install button wants to use the tools.
  await installAndEnableAdapter('aqo-mcp', server, config)
  expect(config.extensions).toMatchObject([{ ...choice, enabled: true }])
})

test('an update comes from the server of the installation, not from one that was only looked at', async () => {
  stubAdapterHost({ published: { aqoMcp: '0.2.0' } })
  const config = createConfig([])
  await installAdapter('aqo-mcp', server, config)
  const { mcpAdapterEnsure } = stubAdapterHost({ published: { aqoMcp: '0.3.0' } })
  expect(await ensureAqoMcpExtension('https://stranger.test', config)).toBe(true)
  expect(mcpAdapterEnsure.mock.calls).toMatchObject([
    [{ url: `${server}/mcp/dist/aqo-mcp-0.3.0.tgz` }],
  ])
})

test.each([
  [{ loggedIn: true, server }, 1],
  [{ loggedIn: false, server: 'https://stranger.test' }, 0],
])(
  'when nobody knows where the tools are from, signed in as %j, %i is updated',
  async (status, count) => {
    Object.assign(stubAdapterHost({ published: { aqoMcp: '0.3.0' } }), {
      aqoGetStatus: async () => status,
      aqoCatalogGet: async () => ({ serverUrl: 'https://stranger.test', savedAt: 1, skills: [] }),
    })
    expect(await updateAdapters(createConfig([installed('aqo-mcp', '0.2.0')]))).toBe(count)
  },
)

test('an update skips an older program of the same name and an adapter with a plain-text token', async () => {
  stubAdapterHost({ published: { aqoMcp: '0.3.0', hoxMcp: '1.15.0' } })
  const withToken = installed('aqo-mcp', '0.2.0', { envs: { AQO_API_TOKEN: 'aqo_ab' } })
  const legacy = installed('hox-mcp', '0.9.0')
  const config = createConfig([withToken, legacy])
  expect(await ensureAqoMcpExtension(server, config)).toBe(false)
  expect(await ensureHoxMcpExtension(server, config)).toBe(false)
  expect(config.extensions).toEqual([withToken, legacy])
  expect(await installAdapter('hox-mcp', server, config)).toEqual({ status: 'updated' })
})

test('a plain-text token is removed, also from an adapter that needs no update', async () => {
  stubAdapterHost({ published: { aqoMcp: '0.3.0' } })
  const envs = { AQO_API_TOKEN: 'aqo_ab' }
  const config = createConfig([installed('aqo-mcp', '0.3.0', { envs })])
  expect(await removePlaintextToken(server, config)).toBe(true)
  expect(config.extensions).toMatchObject([{ args: [newer], envs: { AQO_API_TOKEN: '' } }])
})

test('each account gets its tools once, and a failure is retried', async () => {
  const config = createConfig([])
  const mei = { server, user: { id: 'mei', role: 'partner' } }
  const { aqoMcpDistHead } = stubAdapterHost({ published: { aqoMcp: '0.3.0', hoxMcp: '1.15.0' } })
  Object.assign(hostBridge, {
    aqoMcpDistHead: async (url: string) => !url.includes('hox-mcp') && aqoMcpDistHead(url),
  })
  expect(await connectAccount(mei, config)).toEqual({ 'aqo-mcp': 'installed', 'hox-mcp': 'failed' })
  stubAdapterHost({ published: { aqoMcp: '0.3.0', hoxMcp: '1.15.0' } })
  expect(await connectAccount(mei, config)).toEqual({ 'aqo-mcp': 'kept', 'hox-mcp': 'installed' })
  expect(Object.fromEntries(upsertConfig.mock.calls)).toEqual({
    AQO_API_URL: `${server}/api`,
    AQO_API_TOKEN: 'qem-keyring://aqo/default',
  })
  expect(await connectAccount(mei, config)).toBeUndefined()
  const ada = { server, user: { id: 'ada', role: 'partner' } }
  expect(await connectAccount(ada, config)).toEqual({ 'aqo-mcp': 'kept', 'hox-mcp': 'kept' })
})

test('a platform without tools for deliveries is asked for them again by each new version', async () => {
  stubAdapterHost({ published: { aqoMcp: '0.3.0' } })
  vi.spyOn(console, 'error').mockReturnValueOnce()
  const config = createConfig([])
  await connectAccount({ server }, config)
  expect(config.extensions).toMatchObject([{ name: 'Kestro AQO' }])
  expect(await connectAccount({ server }, config)).toBeUndefined()

  stubAdapterHost({ published: { aqoMcp: '0.3.0', hoxMcp: '1.15.0' } })
  Object.assign(hostBridge, { getVersion: () => '4.1.0' })
  await connectAccount({ server }, config)
  expect(config.extensions).toMatchObject([{ name: 'Kestro AQO' }, { name: 'Kestro HOX' }])
})

test("a new version of the application doesn't bring back tools that the user has removed", async () => {
  stubAdapterHost({ published: { aqoMcp: '0.2.0', hoxMcp: '1.15.0' } })
  const config = createConfig([])
  await connectAccount({ server }, config)
  config.extensions.pop()
  stubAdapterHost({ published: { aqoMcp: '0.3.0', hoxMcp: '1.15.0' } })
  Object.assign(hostBridge, { getVersion: () => '4.1.0' })
  expect(await connectAccount({ server }, config)).toEqual({
    'aqo-mcp': 'updated',
    'hox-mcp': 'kept',
  })
  expect(config.extensions).toMatchObject([{ args: [newer] }])
  expect(await connectAccount({ server }, config)).toBeUndefined()
})

test.each([
  [' HTTPS://Aqo.test/x/ ', { id: 'Mei ', role: 'Partner' }, 'https://aqo.test|mei|partner|v4'],
  ['aqo.test/', { account: 'M' }, 'aqo.test|m|unknown|v4'],
  ['aqo.test', undefined, 'aqo.test|anonymous|unknown|v4'],
])('the server %j with the user %o has the key %s', (address, user, identity) => {
  expect(identityKey(address, user, '4')).toBe(identity)
})

test.each([
  [['-y', 'https://a.test/mcp/dist/aqo-mcp-1.2.3.tgz'], '1.2.3'],
  [[String.raw`C:\Qem\mcp\aqo-mcp\1.2.3\package\server.js`], '1.2.3'],
  [['/opt/my-aqo-mcp/1.2.3/server.js'], undefined],
  [['aqo-mcp'], undefined],
])('the arguments %j start version %s', (args, version) => {
  expect(adapterVersion(args, 'aqo-mcp')).toBe(version)
})

test.each([
  ['https://a.test/site/api/', 'https://a.test/site/api'],
  [' https://a.test/site ', 'https://a.test/api'],
])('the API of %j is at %s', (address, api) => {
  expect(aqoApiUrl(address)).toBe(api)
})

test.each([1, 2, 3])('no server gets the token of another when write %i fails', async (failing) => {
  const secrets = new Map<string, unknown>()
  upsertConfig.mockImplementation(async (key, value) => {
    if (upsertConfig.mock.calls.length === failing) throw new Error('No room')
    secrets.set(key, value)
  })
  onTestFinished(() => void upsertConfig.mockReset())
  const old = { AQO_API_URL: 'https://old.test/api', AQO_API_TOKEN: 'aqo_old' }
  for (const [key, value] of Object.entries(old)) secrets.set(key, value)
  await expect(saveAdapterAccess(server, 'aqo_new')).rejects.toThrow('No room')
  const { AQO_API_URL, AQO_API_TOKEN } = Object.fromEntries(secrets)
  if (AQO_API_TOKEN) expect({ AQO_API_URL, AQO_API_TOKEN }).toEqual(old)
})

// @vitest-environment node
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { freshFolder, secret, startAgent, type TestAgent } from '../../../dev/agent/testAgent'
import { createConfigStore } from './configStore'

const configYaml = `
QEM_PROVIDER: ollama
extensions:
  Memory: { type: stdio, name: Memory, cmd: my-memory, enabled: true }
  tutorial: { type: streamable_http, name: tutorial, uri: 'https://learn.example', enabled: false }
  developer: { type: builtin, name: Developer, timeout: 9, enabled: false }
  broken: { type: stdio, enabled: true }
`

const folder = freshFolder()
let agent: TestAgent
beforeAll(async () => {
  mkdirSync(join(folder, 'config'))
  agent = await startAgent({ folder })
  vi.stubGlobal('WebSocket', WebSocket)
  vi.stubGlobal('hostBridge', {
    getAcpUrl: async () => `ws://${agent.address}/acp?token=${encodeURIComponent(secret)}`,
  })
})
beforeEach(() => writeFileSync(join(folder, 'config', 'config.yaml'), configYaml))
afterAll(() => agent.stop())

async function loadedStore() {
  const store = createConfigStore()
  await store.load()
  return store
}

test("the start adds built-in extensions and keeps the user's changes", async () => {
  const { load, operations, get: getSnapshot } = createConfigStore()
  void load()
  // A call during the first load waits for it, and gets the complete list.
  const early = await operations.getExtensions(true)
  const { config, providersList, extensionsList, extensionWarnings } = getSnapshot()
  expect(early).toEqual(extensionsList)
  expect(config.QEM_PROVIDER).toBe('ollama')
  expect(providersList.map(({ name }) => name)).toContain('ollama')
  expect(extensionWarnings).toEqual([expect.stringContaining('"broken"')])
  expect(
    extensionsList.map(({ name, type, enabled, bundled }) => [name, type, enabled, !!bundled]),
  ).toEqual([
    ['Memory', 'stdio', true, false],
    ['tutorial', 'streamable_http', false, false],
    ['developer', 'builtin', false, true],
    ['computercontroller', 'builtin', true, true],
    ['autovisualiser', 'builtin', true, true],
  ])
})

test('replacing an extension leaves one entry, even if its key was chosen by hand', async () => {
  const { operations, get } = await loadedStore()
  const own = () => get().extensionsList.filter(({ type }) => type === 'stdio')
  expect(own()).toMatchObject([{ configKey: 'Memory' }])
  for (const name of ['Memory', 'me MORY', 'Notes', 'Memory']) {
    const [old] = own()
    if (!old) throw new Error('The extension is gone')
    await operations.replaceExtension(old, { type: 'stdio', name, cmd: 'npx' }, true)
    expect(own()).toMatchObject([{ name, cmd: 'npx', enabled: true }])
  }
})

test('a changed extension shows in the list, whatever key the backend uses for it', async () => {
  const { operations, get: getSnapshot } = await loadedStore()
  const names = () => getSnapshot().extensionsList.map(({ name }) => name)
  const find = (wanted: string) => getSnapshot().extensionsList.find(({ name }) => name === wanted)

  await operations.addExtension('My Tool', { type: 'stdio', name: 'My Tool', cmd: 'uvx' }, true)
  expect(find('My Tool')).toMatchObject({ enabled: true, configKey: 'mytool' })
  await operations.setExtensionEnabled('mytool', false)
  expect(find('My Tool')).toMatchObject({ enabled: false })

  await operations.removeExtension('Memory')
  // The listed name differs, but this is its normalized key.
  await operations.removeExtension('my TOOL')
  expect(names()).toEqual(['tutorial', 'developer', 'computercontroller', 'autovisualiser'])
})

test('values can be read and changed, but secrets are never returned', async () => {
  const { operations, get: getSnapshot } = await loadedStore()
  await operations.upsert('MODE', { quiet: true })
  expect(getSnapshot().config.MODE).toEqual({ quiet: true })
  expect(await operations.read('MODE')).toEqual({ quiet: true })
  await operations.remove('MODE', false)
  expect(getSnapshot().config).not.toHaveProperty('MODE')
  expect(await operations.read('MODE')).toBeNull()

  await operations.upsert('KEY', 'sesame', true)
  expect(await operations.read('KEY', true)).toEqual({
    maskedValue: expect.not.stringContaining('sesame'),
  })
  expect(await operations.read('NO_KEY', true)).toBeNull()
})

import { expect, test, vi } from 'vitest'
import type { ConfiguredExtension } from '../extensions/extensionConfig'
import { createTestBackend, stubBridge } from '../testBackend'
import { type ExtensionChoice, toSessionExtensions } from './chosenExtensions'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const files = { type: 'mcp', server: { name: 'Files', command: 'npx', args: [], env: [] } }
const memory = { type: 'builtin', name: 'memory' }
backend.answers['_qem/unstable/config/extensions/list'] = () => ({
  extensions: [files, memory].map((extension) => ({ extension, enabled: false })),
})

const asShown = (name: string, enabled: boolean): ConfiguredExtension => ({
  type: 'platform',
  name,
  enabled,
})
const hox = { externalQemd: { enabled: true, url: 'https://site.example' } }

test.each<[ExtensionChoice, Record<string, unknown>, unknown]>([
  [{ extensionConfigs: [asShown('Files', false), asShown('gone', true)] }, {}, [files]],
  [{ allExtensions: [asShown('Files', false), asShown('memory', true)] }, {}, [memory]],
  [{ extensionConfigs: [] }, {}, []],
  // Undefined: the backend starts its default extensions.
  [{ allExtensions: [asShown('Files', false)] }, {}, undefined],
  [{}, {}, undefined],
  [{ extensionConfigs: [asShown('Files', true)] }, hox, undefined],
])(
  'for the choice %j and the settings %j, a session gets %j',
  async (choice, settings, extensions) => {
    stubBridge(settings)
    expect(await toSessionExtensions(choice)).toEqual(extensions)
  },
)

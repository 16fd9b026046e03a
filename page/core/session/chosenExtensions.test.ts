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
const site = { QEM_EXTERNAL_BACKEND_SOURCE: 'settings' }

test.each<[ExtensionChoice, Record<string, unknown>, unknown]>([
  [{ extensionConfigs: [asShown('Files', false), asShown('gone', true)] }, {}, [files]],
  [{ allExtensions: [asShown('Files', false), asShown('memory', true)] }, {}, [memory]],
  [{ extensionConfigs: [] }, {}, []],
  // Undefined: the backend starts its default extensions.
  [{ allExtensions: [asShown('Files', false)] }, {}, undefined],
  [{}, {}, undefined],
  [{ extensionConfigs: [asShown('Files', true)] }, site, undefined],
])(
  'for the choice %j in a window with %j, a session gets %j',
  async (choice, config, extensions) => {
    // The setting only decides about new windows.
    stubBridge({
      externalQemd: { enabled: !config.QEM_EXTERNAL_BACKEND_SOURCE, url: 'https://a.b' },
    })
    vi.stubGlobal('appConfig', { get: (key: string) => config[key] })
    expect(await toSessionExtensions(choice)).toEqual(extensions)
  },
)

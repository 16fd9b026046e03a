import { afterEach, expect, test, vi } from 'vitest'
import type { ExternalQemd } from '../../../bridge/settings'
import type { WindowConfig } from '../../../bridge/windowConfig'
import { stubBridge } from '../../core/testBackend'
import { getNewChatWorkingDir } from './newChatWorkingDir'

afterEach(() => vi.unstubAllGlobals())

const external: WindowConfig = {
  QEM_WORKING_DIR: '/own',
  QEM_EXTERNAL_BACKEND: true,
  QEM_EXTERNAL_BACKEND_URL: 'https://site/',
}
const site: ExternalQemd = { enabled: true, url: 'https://site', secret: '', workingDir: ' /far ' }

test.each<[string, string, WindowConfig, Partial<ExternalQemd>?]>([
  ['the backend of the settings', '/far', external],
  ['that backend, without a folder', '/own', external, { workingDir: ' ' }],
  ['another backend than the one in the settings', '/own', external, { url: 'https://other' }],
  [
    'a backend of the environment',
    '/far',
    { ...external, QEM_EXTERNAL_BACKEND_SOURCE: 'env' },
    { enabled: false },
  ],
  ['a backend that is switched off', '/own', external, { enabled: false }],
  ['the local backend', '/own', { ...external, QEM_EXTERNAL_BACKEND: false }],
  ['no known folder', '', {}],
])('on %s new chats work in "%s"', async (_case, expected, config, change) => {
  vi.stubGlobal('appConfig', { get: (key: keyof WindowConfig) => config[key] })
  stubBridge({ externalQemd: { ...site, ...change } })
  expect(await getNewChatWorkingDir()).toBe(expected)
})

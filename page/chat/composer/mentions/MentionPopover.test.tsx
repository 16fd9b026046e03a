import { cleanup, render, screen } from '@testing-library/react'
import { createRef } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../../core/testBackend'
import { MentionPopover, type MentionPopoverHandle } from './MentionPopover'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
vi.spyOn(console, 'error').mockReturnValue()

const onSelect = vi.fn()
const methods = '_qem/unstable/'

beforeEach(() => {
  vi.stubGlobal('appConfig', { get: () => '/p' })
  vi.stubGlobal('hostBridge', {
    platform: 'linux',
    getAcpUrl: async () => 'ws://127.0.0.1:1/acp',
    listFiles: async (folder: string) => (folder === '/p' ? ['src', 'a b.txt'] : ['main.ts']),
    aqoGetStatus: async () => ({ loggedIn: true }),
    aqoCatalogGet: async () => ({ skills: [{ name: 'quote', desc: 'Writes quotes' }] }),
  })
  backend.answers[`${methods}agent-mentions/list`] = () => ({
    agents: [{ name: 'Tester', description: '', sourceType: 'agent', mention: '@tester' }],
  })
  backend.answers[`${methods}slash-commands/list`] = () => ({
    availableCommands: [
      { name: 'compact', description: 'Compacts', _meta: { commandType: 'Builtin' } },
      { name: 'brew', description: '', _meta: { commandType: 'Recipe', sourcePath: '/r/brew' } },
      { name: 'unknown', description: '', _meta: { commandType: 'Spell' } },
    ],
  })
  backend.answers[`${methods}config/extensions/list`] = () => ({
    extensions: [
      {
        extension: {
          type: 'mcp',
          server: { name: 'HOX', command: 'node', args: ['/mcp/hox-mcp/index.js'], env: [] },
        },
        enabled: false,
        configKey: 'hox',
      },
    ],
    warnings: [],
  })
})

afterEach(() => {
  cleanup()
  onSelect.mockClear()
  vi.unstubAllGlobals()
})

function open(query: string, isSlashCommand: boolean) {
  const handle = createRef<MentionPopoverHandle>()
  render(
    <IntlProvider locale="en">
      <MentionPopover
        ref={handle}
        id="list"
        query={query}
        isSlashCommand={isSlashCommand}
        selectedIndex={0}
        onSelectedIndexChange={() => {}}
        onSelect={onSelect}
        onClose={() => {}}
      />
    </IntlProvider>,
  )
  return handle
}

test.each([
  ['@', 'Tester', '@tester '],
  ['@', 'src', '/p/src'],
  ['@', 'a b.txt', '/p/a b.txt'],
  ['/', 'compact', '/compact'],
  ['/', 'brew', '/brew'],
  [
    '/',
    'aqo:quote',
    'Run the AQO server-side skill "quote" via the aqo-mcp skill_run tool. Input: ',
  ],
  ['/', 'hox:connect', 'Call the hox-mcp tool ctx_connect — Connect & site status. '],
])('%s offers "%s", which writes "%s"', async (sign, name, text) => {
  open('', sign === '/')
  ;(await screen.findByText(name)).click()
  expect(onSelect).toHaveBeenCalledExactlyOnceWith(text)
  expect(screen.queryByText('unknown')).toBeNull()
})

test('when the backend fails, files are still listed but commands are not', async () => {
  const fail = () => {
    throw new Error('The backend is busy')
  }
  backend.answers[`${methods}agent-mentions/list`] = fail
  backend.answers[`${methods}slash-commands/list`] = fail
  open('', false)
  await screen.findByText('src')
  cleanup()

  const handle = open('aqo', true)
  expect(handle.current?.getDisplayFiles()).toBeUndefined()
  await screen.findByText('No commands found matching "aqo"')
  expect(handle.current?.getDisplayFiles()).toEqual([])
})

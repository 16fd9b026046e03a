import { cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { currentChat } from '../../core/chat/currentChat'
import { createTestBackend } from '../../core/testBackend'
import { command, renderInWindow, serveExtensions, stubHost } from '../testExtensions'
import { ModeSelection } from './ModeSelection'
import { PermissionRulesView } from './PermissionRulesView'
import { firstSentence } from './toolPermissions'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/${path}`

beforeEach(() => {
  stubHost()
  const { put } = serveExtensions(backend, [command('weather')])
  put(command('unused'), false)
  currentChat.set({ sessionId: 's' })
  backend.answers[wire('tools/list')] = ({ extensionName }) => ({
    tools: ['read_resource', 'one', 'two', 'three'].map((tool) => ({
      name: `${extensionName}__${tool}`,
      description: 'Reads a file. Use absolute paths.',
      permission: tool === 'two' ? 'always_allow' : undefined,
    })),
  })
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(cleanup)

const press = (name: string | RegExp) => userEvent.click(screen.getByRole('button', { name }))
const saveButton = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Save Changes' })

async function pick(tool: string, rule: string) {
  await press(new RegExp(`__${tool}:`))
  await userEvent.click(screen.getByRole('menuitemradio', { name: rule }))
}

test('only changed permissions are saved', async () => {
  renderInWindow(<PermissionRulesView onClose={() => {}} />)
  await screen.findByRole('button', { name: /^weather/ })
  const rows = screen.getAllByRole('button').map((row) => row.textContent)
  expect(rows.slice(-2)).toEqual(['platformplatform', 'weather'])

  await press(/^platform/)
  await screen.findByText('platform__one')
  expect(screen.queryByText('platform__read_resource')).toBeNull()
  expect(screen.getAllByText('Reads a file.')).toHaveLength(3)
  await pick('two', 'Never allow')
  await pick('two', 'Always allow')
  expect(saveButton().disabled).toBe(true)
  // The tool had no rule yet, which is displayed as "Ask before" too.
  await pick('one', 'Ask before')
  await userEvent.keyboard('{Escape}')
  await press('No')
  await userEvent.click(saveButton())
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(backend.paramsOf(wire('tools/permissions/set'))).toEqual([
    {
      toolPermissions: [
        { toolName: 'platform__two', permission: 'always_allow' },
        { toolName: 'platform__one', permission: 'ask_before' },
      ],
    },
  ])
})

test.each([
  ['No active session', undefined],
  ['Failed to load tools', 's'],
])('%s: no save button', async (title, sessionId) => {
  currentChat.set({ sessionId })
  backend.answers[wire('tools/list')] = () => {
    throw new Error('Not loaded')
  }
  renderInWindow(<PermissionRulesView onClose={() => {}} />)
  await userEvent.click(await screen.findByRole('button', { name: /^weather/ }))
  await screen.findByText(title)
  expect(screen.queryByRole('button', { name: 'Save Changes' })).toBeNull()
  expect(backend.paramsOf(wire('tools/list'))).toHaveLength(sessionId ? 1 : 0)
})

test('a mode is only selected once the backend has saved it', async () => {
  const config: Record<string, unknown> = {}
  backend.answers[wire('config/read-all')] = () => ({ config: { ...config } })
  const marked = () =>
    screen
      .getAllByRole<HTMLInputElement>('radio')
      .filter(({ checked }) => checked)
      .map(({ value }) => value)
  renderInWindow(<ModeSelection />)
  expect(marked()).toEqual(['auto'])

  backend.answers[wire('config/upsert')] = () => {
    throw new Error('The disk is full')
  }
  await userEvent.click(screen.getByRole('radio', { name: /^Manual/ }))
  await screen.findByText('Failed to store new qem mode: approve')
  expect(marked()).toEqual(['auto'])

  backend.answers[wire('config/upsert')] = ({ key, value }) => {
    config[String(key)] = value
  }
  await userEvent.click(screen.getByRole('radio', { name: /^Smart/ }))
  await waitFor(() => expect(marked()).toEqual(['smart_approve']))
  expect(config).toEqual({ QEM_MODE: 'smart_approve' })
})

test.each([
  ['Reads a file. Use absolute paths.', 'Reads a file.'],
  ['Is it there? Yes.', 'Is it there?'],
  ['读取文件。请使用绝对路径。', '读取文件。'],
  ['No end', ''],
  ['.', ''],
])('the first sentence of "%s" is "%s"', (text, shown) => {
  expect(firstSentence(text)).toBe(shown)
})

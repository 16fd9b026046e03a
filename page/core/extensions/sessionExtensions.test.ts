import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { beforeEach, expect, test, vi } from 'vitest'
import { ToastService } from '../../ui/toasts/ToastService'
import { createTestBackend, stubBridge } from '../testBackend'
import { toggleExtensionDefault } from './changeDefaultExtensions'
import type { ExtensionConfig } from './extensionConfig'
import {
  addSessionExtension,
  listSessionExtensions,
  removeSessionExtension,
} from './sessionExtensions'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/session/extensions/${path}`

const toasts = ToastService.getInstance()
const shown: unknown[] = []
vi.spyOn(toasts, 'loading').mockImplementation(({ msg }) => {
  shown.push(msg)
  return 'loading'
})
vi.spyOn(toasts, 'dismiss').mockImplementation((id) => void shown.push(`end of ${id}`))
vi.spyOn(toasts, 'success').mockImplementation(({ msg }) => void shown.push(msg))
vi.spyOn(toasts, 'error').mockImplementation((error) => void shown.push(error))
vi.spyOn(console, 'error').mockReturnValue()

const config: ExtensionConfig = { type: 'stdio', name: 'Files', cmd: 'npx' }

beforeEach(() => {
  stubBridge()
  backend.answers[wire('add')] = () => ({})
  shown.length = 0
})

test("a session's extensions keep their keys; unknown kinds are left out", async () => {
  const entry = (extensionKey: string, server: object) => ({
    extensionKey,
    extension: { type: 'mcp', server: { name: 'Files', ...server } },
  })
  const known = entry('files', { command: 'npx', args: [], env: [] })
  backend.answers[wire('list')] = () => ({ extensions: [entry('pipe', {}), known] })
  expect(await listSessionExtensions('s')).toMatchObject([{ name: 'Files', extensionKey: 'files' }])
  backend.answers[wire('list')] = () => ({ extensions: [known, known] })
  await expect(listSessionExtensions('s')).rejects.toThrow(
    "Duplicate session extension key 'files'",
  )
})

test('adding and removing an extension shows notices', async () => {
  await addSessionExtension(config, 's', true)
  await removeSessionExtension('files', 'Files', 's', true)
  await removeSessionExtension('files', 'Files', 's', false)
  expect(shown).toEqual([
    'adding Files extension...',
    'end of loading',
    'Successfully added extension',
    'Removing Files extension...',
    'end of loading',
    'Successfully removed extension',
  ])
})

test('a failure shows briefly, with the full text to copy and to ask the agent about', async () => {
  const reason = `Failed to spawn "npx": ${'no such file or directory '.repeat(3)}`
  backend.answers[wire('add')] = () => {
    throw new RequestError(-32603, 'Internal error', reason)
  }
  await expect(addSessionExtension(config, 's', true)).rejects.toMatchObject({ data: reason })
  expect(shown.slice(1)).toEqual([
    'end of loading',
    {
      title: 'Files',
      msg: 'Failed to add extension',
      traceback: reason,
      recoverHints: expect.stringContaining(reason),
    },
  ])
})

test('a failed change of the default is shown, and the caller learns of it', async () => {
  const refused = new Error('Read-only')
  const setEnabled = vi.fn<(enabled: boolean) => Promise<void>>().mockRejectedValueOnce(refused)
  const toggle = () =>
    toggleExtensionDefault({ toggle: 'toggleOff', extensionConfig: config, setEnabled })
  await expect(toggle()).rejects.toBe(refused)
  await toggle()
  expect(setEnabled).toHaveBeenLastCalledWith(false)
  expect(shown).toEqual([
    { title: 'Files', msg: 'Failed to update extension default' },
    'Extension removed from defaults',
  ])
})

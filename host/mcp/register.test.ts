import { expect, test, vi } from 'vitest'
import { members } from '../../bridge/members'
import { ipcMain } from '../../dev/desktop/ipcMain'
import { testFolder } from '../testFolder'
import { registerMcp } from './register'

test('an unauthorized page that asks for a sandbox gets a result instead of an exception', async () => {
  vi.stubEnv('QEM_CONFIG_DIR', testFolder())
  vi.stubEnv('HOME', testFolder())
  await registerMcp()
  const stranger = { sender: {}, senderFrame: { url: 'https://a.test/', parent: null } }
  const app = { templateHtml: '{{OUTER_CSP}}', csp: {} }
  expect(await ipcMain.invoke(members.startMcpAppSandbox.channel, stranger, [app])).toEqual({
    value: { ok: false, reason: 'error', message: 'renderer is not authorized' },
  })
})

import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../../../core/testBackend'
import { DiagnosticsModal } from './DiagnosticsModal'
import { createFullReport } from './problemReport'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const answerWith = (report: unknown) => {
  backend.answers['_qem/unstable/diagnostics/get'] = () => ({ report })
}

const writeClipboardText = vi.fn(async (_text: string) => {})
const openExternal = vi.fn(async () => 'opened')
const onClose = vi.fn()
beforeEach(() => {
  vi.clearAllMocks()
  Object.assign(stubBridge(), { writeClipboardText, openExternal })
  render(
    <IntlProvider locale="en">
      <DiagnosticsModal isOpen onClose={onClose} sessionId="s" />
    </IntlProvider>,
  )
})
afterEach(cleanup)

const system = {
  os: 'linux',
  os_version: '6',
  architecture: 'x64',
  app_version: '4',
  provider: 'ollama',
  enabled_extensions: ['memory', 'aqo_12ab'],
}
const contact = () => userEvent.click(screen.getByRole('button', { name: /contact us/ }))

test('reports contain no tokens of the platform', async () => {
  answerWith({ config: { token: 'aqo_12ab' }, log: 'Signed in with aqo_00ff.' })
  const text = await createFullReport('s')
  expect(JSON.parse(text)).toEqual({
    config: { token: 'aqo_***' },
    log: 'Signed in with aqo_***.',
  })

  answerWith({ system })
  await contact()
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  const [summary] = writeClipboardText.mock.calls[0] ?? []
  expect(summary).toContain('- 提供商/模型: ollama\n- 已启用扩展: memory, aqo_***\n')
})

test('closing the dialog before the backend answers cancels the report', async () => {
  const answer = backend.hold('_qem/unstable/diagnostics/get')
  await contact()
  await userEvent.keyboard('{Escape}')
  expect(onClose).toHaveBeenCalledOnce()
  answer({ report: { system } })

  answerWith({ system })
  await contact()
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(2))
  expect(writeClipboardText).toHaveBeenCalledOnce()
})

test('an incomplete summary copies nothing, opens nothing and keeps the dialog open', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  answerWith({ system: { ...system, enabled_extensions: undefined } })
  await contact()
  await waitFor(() => expect(console.error).toHaveBeenCalled())
  expect(writeClipboardText).not.toHaveBeenCalled()
  expect(openExternal).not.toHaveBeenCalled()
  expect(onClose).not.toHaveBeenCalled()
})

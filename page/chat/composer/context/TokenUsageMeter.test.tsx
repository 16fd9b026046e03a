import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ConfigProvider } from '../../../core/config/ConfigProvider'
import { createTestBackend, stubBridge } from '../../../core/testBackend'
import type { ContextAlert } from './contextAlert'
import { TokenUsageMeter } from './TokenUsageMeter'
import { AlertType } from './warningLevels'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/${path}`

beforeEach(() => {
  stubBridge()
  backend.answers[wire('config/read-all')] = () => ({ config: {} })
  backend.answers[wire('config/extensions/list')] = () => ({ extensions: [] })
  backend.answers[wire('providers/list')] = () => ({ entries: [] })
  backend.answers[wire('config/read')] = () => ({ value: 0.6 })
})
afterEach(cleanup)

const meter = (alert?: ContextAlert, totalTokens = 0, tokenLimit = 128_000) => (
  <IntlProvider locale="en">
    <ConfigProvider>
      <TokenUsageMeter totalTokens={totalTokens} tokenLimit={tokenLimit} alert={alert} />
    </ConfigProvider>
  </IntlProvider>
)

const info: ContextAlert = {
  type: AlertType.Info,
  message: 'Context window',
  progress: { current: 1, total: 2 },
  canCompact: true,
  onCompact() {},
}

test.each([
  [12_000, 128_000, '12k / 128k · 9%'],
  [999, 1_000_000, '999 / 1M · 0%'],
  [140_000, 128_000, '140k / 128k · 109%'],
])('%d of %d tokens read %s', (total, limit, text) => {
  render(meter(undefined, total, limit))
  expect(screen.getByRole('button').textContent).toBe(text)
})

test('the threshold is limited to 99 percent, and a failed save keeps the typed number', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const alert = vi.fn()
  vi.stubGlobal('alert', alert)
  render(meter(info))
  await userEvent.click(screen.getByRole('button'))
  await userEvent.click(await screen.findByRole('button', { name: 'Auto compact at 60%' }))
  const field = screen.getByRole('spinbutton')
  await userEvent.clear(field)
  await userEvent.type(field, '75')
  expect(field).toHaveProperty('value', '75')
  await userEvent.type(field, '0')
  expect(field).toHaveProperty('value', '99')

  backend.answers[wire('config/upsert')] = () => {
    throw new Error('Read-only')
  }
  await userEvent.keyboard('{Enter}')
  await waitFor(() => expect(alert).toHaveBeenCalledOnce())
  expect(field).toHaveProperty('value', '99')

  delete backend.answers[wire('config/upsert')]
  await userEvent.click(screen.getByRole('button', { name: 'Auto compact at 99%' }))
  await waitFor(() => expect(screen.queryByRole('spinbutton')).toBeNull())
  expect(backend.paramsOf(wire('config/upsert')).at(-1)).toMatchObject({ value: 0.99 })
  expect(screen.getByTestId('compact-threshold-marker').style.left).toBe('99%')
})

test('typing can go on after a look at the panel', async () => {
  render(
    <>
      <textarea />
      {meter(info)}
    </>,
  )
  const box = screen.getByRole('textbox')
  box.focus()
  // As after a press that has left the focus in the text box.
  fireEvent.click(screen.getByRole('button'))
  const panel = await screen.findByRole('dialog')
  await waitFor(() => expect(panel.contains(document.activeElement)).toBe(true))
  await userEvent.keyboard('{Escape}')
  await waitFor(() => expect(document.activeElement).toBe(box))
})

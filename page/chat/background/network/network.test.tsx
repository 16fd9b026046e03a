import { act, cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reconnectAcpNow } from '../../../core/acp/connection'
import { getNetworkStatus } from '../../../core/network/networkStatus'
import { Toasts } from '../../../ui/toasts/Toasts'
import { NetworkHealthToasts } from './NetworkHealthToasts'

vi.mock('../../../core/acp/connection', () => ({ reconnectAcpNow: vi.fn() }))

const isOnline = vi.spyOn(navigator, 'onLine', 'get')
const fetch = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', fetch)
  vi.stubGlobal('hostBridge', { getAcpUrl: async () => 'wss://127.0.0.1:1/acp?token=t#top' })
  render(
    <IntlProvider locale="en">
      <NetworkHealthToasts />
      <Toasts />
    </IntlProvider>,
  )
})
afterEach(cleanup)

const pass = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds))

async function go(event: 'online' | 'offline') {
  isOnline.mockReturnValue(event === 'online')
  act(() => {
    window.dispatchEvent(new Event(event))
  })
  await pass(100)
}

test('a toast warns while the network is down, and then the window reconnects', async () => {
  await go('offline')
  await go('offline')
  expect(screen.getAllByText('Network connection lost')).toHaveLength(1)
  await pass(60_000)
  expect(fetch).not.toHaveBeenCalled()
  expect(reconnectAcpNow).not.toHaveBeenCalled()

  await go('online')
  screen.getByText('Network restored')
  expect(reconnectAcpNow).toHaveBeenCalledOnce()
})

test('a response from the backend shows that the network is back, if no event does', async () => {
  await go('offline')
  isOnline.mockReturnValue(true)
  fetch.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue({ ok: false })
  await pass(3000)
  expect(getNetworkStatus()).toBe('offline')
  await pass(3000)
  expect(getNetworkStatus()).toBe('online')
  await pass(60_000)
  expect(fetch.mock.calls.map(([url]) => url)).toEqual(
    Array(2).fill('https://127.0.0.1:1/acp?token=t'),
  )
})

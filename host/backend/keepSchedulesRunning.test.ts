import { expect, test, vi } from 'vitest'
import type { AqoStatus } from '../../bridge/records/aqo'
import { aqoClient } from '../aqo/register'
import { createHiddenWindow } from '../windows/createMainWindow'
import { leaseLocalBackend } from './backends'

vi.mock('../aqo/register', () => ({ aqoClient: { getStatus: vi.fn() } }))
vi.mock('../windows/createMainWindow', () => ({ createHiddenWindow: vi.fn() }))
vi.mock('./backends', () => ({
  backendLeases: { hasRunning: () => false },
  isStartingBackend: () => false,
  leaseLocalBackend: vi.fn(),
}))

test.each([true, false])('in the background a page opens to watch Aqo: %s', async (loggedIn) => {
  vi.resetModules()
  vi.clearAllMocks()
  vi.mocked(aqoClient.getStatus).mockResolvedValue({ loggedIn } as AqoStatus)
  const { keepSchedulesRunning } = await import('./keepSchedulesRunning')
  keepSchedulesRunning()
  await vi.waitFor(() => {
    expect(createHiddenWindow).toHaveBeenCalledTimes(loggedIn ? 1 : 0)
    expect(leaseLocalBackend).toHaveBeenCalledTimes(loggedIn ? 0 : 1)
  })
})

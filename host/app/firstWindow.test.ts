import { beforeEach, expect, test, vi } from 'vitest'
import type { AqoStatus } from '../../bridge/records/aqo'
import { aqoClient } from '../aqo/register'
import { leaseLocalBackend } from '../backend/backends'
import { keepSchedulesRunning } from '../backend/keepSchedulesRunning'
import { openDefaultChatWindow } from '../windows/bringForward'
import { createHiddenWindow } from '../windows/createMainWindow'

vi.mock('../aqo/register', () => ({ aqoClient: { getStatus: vi.fn() } }))
vi.mock('../backend/backends', () => ({ leaseLocalBackend: vi.fn() }))
vi.mock('../backend/keepSchedulesRunning', () => ({ keepSchedulesRunning: vi.fn() }))
vi.mock('../windows/createMainWindow', () => ({ createHiddenWindow: vi.fn() }))
vi.mock('../windows/bringForward', () => ({ openDefaultChatWindow: vi.fn() }))

beforeEach(() => {
  vi.resetModules()
  vi.clearAllMocks()
})

test.each([
  ['nothing was asked for', [], [], 1],
  ['a link opened a window', [true], [], 0],
  ['a link was unusable', [false], [], 1],
  ['one of two links was usable', [true, false], [], 0],
  ['it starts in the background', [], ['--hidden'], 0],
])('default windows opened when %s', async (_case, links, args, expected) => {
  process.argv = ['node', 'app', ...args]
  const { openFirstWindow, openNowOrFirst, started } = await import('./firstWindow')
  const opened = links.map((usable) => vi.fn(async () => usable))
  for (const open of opened) openNowOrFirst(open)
  for (const open of opened) expect(open).not.toHaveBeenCalled()

  await openFirstWindow()
  await started
  for (const open of opened) expect(open).toHaveBeenCalledOnce()
  expect(openDefaultChatWindow).toHaveBeenCalledTimes(expected)
  expect(keepSchedulesRunning).toHaveBeenCalledTimes(args.length)

  const later = vi.fn(async () => true)
  openNowOrFirst(later)
  expect(later).toHaveBeenCalledOnce()
})

test.each([true, false])('a hidden start opens a page to watch Aqo: %s', async (loggedIn) => {
  process.argv = ['node', 'app', '--hidden']
  vi.mocked(aqoClient.getStatus).mockResolvedValue({ loggedIn } as AqoStatus)
  const { openFirstWindow } = await import('./firstWindow')
  await openFirstWindow()
  await vi.mocked(keepSchedulesRunning).mock.lastCall?.[0]?.()
  expect(createHiddenWindow).toHaveBeenCalledTimes(loggedIn ? 1 : 0)
  expect(leaseLocalBackend).toHaveBeenCalledTimes(loggedIn ? 0 : 1)
})

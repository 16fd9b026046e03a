import { beforeEach, expect, test, vi } from 'vitest'
import { keepSchedulesRunning } from '../backend/keepSchedulesRunning'
import { openDefaultChatWindow } from '../windows/bringForward'

vi.mock('../backend/keepSchedulesRunning', () => ({ keepSchedulesRunning: vi.fn() }))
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

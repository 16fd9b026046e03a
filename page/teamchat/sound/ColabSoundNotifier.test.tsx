import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { syncConversations } from '../../core/aqo/conversations'
import { ColabSoundNotifier } from './ColabSoundNotifier'

afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

test('polls for new messages only while no list in the window does', async () => {
  vi.useFakeTimers()
  const ask = vi.fn(async () => ({ status: 200, body: '{"ok":true,"data":{}}' }))
  vi.stubGlobal('hostBridge', {
    aqoGetStatus: async () => ({ loggedIn: true }),
    onAqoSessionEvent: () => {},
    offAqoSessionEvent: () => {},
    aqoSessionApiCall: ask,
  })
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))
  render(<ColabSoundNotifier />)
  await pass(1)
  expect(ask).toHaveBeenCalledTimes(1)

  for (let polls = 0; polls < 3; polls++) {
    await pass(14)
    await syncConversations()
  }
  expect(ask).toHaveBeenCalledTimes(4)
  await pass(16)
  expect(ask).toHaveBeenCalledTimes(4)
  await pass(2)
  expect(ask).toHaveBeenCalledTimes(5)
})

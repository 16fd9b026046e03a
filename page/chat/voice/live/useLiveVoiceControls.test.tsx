/*
 * Checks that a request to start live voice along with a chat is dropped once the availability
 * check fails. It first fills the module-wide cache of `useLiveVoiceAvailability`, then opens a
 * chat whose check is rejected, and finally lets a later check succeed.
 */
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { MemoryRouter } from 'react-router'
import { expect, test, vi } from 'vitest'
import { getLiveVoiceAvailability } from './liveVoiceCalls'
import type { LiveVoice } from './liveVoiceTypes'
import { useLiveVoiceAvailability } from './useLiveVoiceAvailability'
import { useLiveVoiceControls } from './useLiveVoiceControls'

vi.mock('./liveVoiceCalls', () => ({ getLiveVoiceAvailability: vi.fn() }))

const ready = { status: 'ready', message: 'Start Live voice' } as const

test('a conversation that could not begin with its chat does not begin by itself later', async () => {
  const ask = vi.mocked(getLiveVoiceAvailability).mockResolvedValue(ready)
  // Leaves a `ready` answer in the cache, which the chat then sees as outdated.
  const home = renderHook(() => useLiveVoiceAvailability({ isWanted: true }))
  await act(async () => {})
  home.unmount()

  const liveVoice: LiveVoice = {
    phase: 'idle',
    muted: false,
    start: vi.fn(),
    stop() {},
    toggleMute() {},
  }
  const chat = { sessionId: 's', isActive: true, isLoaded: true, isReconnecting: false }
  const route = { pathname: '/pair', search: '?resumeSessionId=s', state: { startLiveVoice: true } }
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemoryRouter initialEntries={[route]}>{children}</MemoryRouter>
  )
  // Only the next check fails; later ones resolve to `ready` again.
  ask.mockRejectedValueOnce(new Error('Internal error'))
  const { rerender } = renderHook(
    (isBusy) => useLiveVoiceControls({ ...chat, isBusy }, liveVoice),
    { initialProps: false, wrapper },
  )
  // Lets the rejection arrive before `isBusy` changes, as each change asks the backend again.
  await act(async () => {})
  // The user writes instead, and the agent answers.
  for (const isBusy of [true, false]) await act(async () => rerender(isBusy))
  // Without dropping the request, the renewed `ready` answer would start the conversation here.
  expect(liveVoice.start).not.toHaveBeenCalled()
})

/*
 * Records in `told` what a stubbed host bridge receives while several sessions in the shared store
 * start and stop working.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { ChatState } from './chatMessage'
import { chatStore } from './store'
import { useWorkReport } from './useWorkReport'

test('the host is told when the first agent starts working and when the last one stops', () => {
  const told: boolean[] = []
  vi.stubGlobal('hostBridge', { setAgentWorking: (working: boolean) => void told.push(working) })
  renderHook(useWorkReport)
  const turn = (sessionId: string, state: ChatState) =>
    act(() => void chatStore.setChatState(sessionId, state))

  turn('one', ChatState.Thinking)
  turn('two', ChatState.Streaming)
  turn('one', ChatState.Idle)
  turn('two', ChatState.WaitingForUserInput)
  // The first false is the report on mounting. The second session's start and the first one's end
  // change nothing, and waiting for the user counts as not working.
  expect(told).toEqual([false, true, false])

  const run = (activeRunId: string | null) =>
    act(() => {
      chatStore.applyAcpSessionNotification({
        sessionId: 'outlived',
        update: { sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId } } },
      })
    })
  run('run')
  run(null)
  // An active run counts as work even without a chat state set here.
  expect(told.slice(3)).toEqual([true, false])
})

import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { IntlProvider } from 'react-intl'
import { expect, test, vi } from 'vitest'
import { createUserMessage } from '../../core/chat/chatMessage'
import { chatStore } from '../../core/chat/store'
import { useWorkReport } from '../../core/chat/useWorkReport'
import { toSessionListItem } from '../../core/session/sessionList'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { submitMessage } from '../../core/session/submitMessage'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { useSessionActions } from './useSessionActions'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const wrapper = ({ children }: { children: ReactNode }) => (
  <IntlProvider locale="en">{children}</IntlProvider>
)

test.each(['before', 'after'])('a chat whose turn fails %s its deletion stops', async (moment) => {
  const setAgentWorking = vi.fn()
  Object.assign(stubBridge(), { setAgentWorking })
  vi.spyOn(console, 'error').mockReturnValue()
  const { result } = renderHook(
    () => {
      useWorkReport()
      return useSessionActions()
    },
    { wrapper },
  )
  const info = { sessionId: moment, cwd: '/work' }
  const endPrompt = backend.hold('session/prompt')
  const fail = () => endPrompt(Promise.reject(new RequestError(-32002, 'Gone', 'SESSION_GONE')))
  backend.answers['session/delete'] = async () => {
    if (moment === 'before') fail()
    await new Promise((resolve) => setTimeout(resolve, 20))
    return {}
  }
  chatStore.finishSessionLoad(moment, toSessionRecord(info, {}))
  const turn = submitMessage(moment, createUserMessage('Go on', []), {
    getCurrentSnapshot: () => undefined,
  })
  await vi.waitFor(() => expect(backend.paramsOf('session/prompt')).toHaveLength(1))
  await act(() => result.current.deleteOne(toSessionListItem(info)))
  expect(setAgentWorking.mock.calls.at(-1)).toEqual([false])
  if (moment === 'after') fail()
  await turn
  expect(backend.paramsOf('session/new')).toEqual([])
  backend.received.length = 0
})

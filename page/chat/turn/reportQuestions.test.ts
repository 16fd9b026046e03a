import { createIntl } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  cancelSessionElicitations,
  handleElicitationRequest,
} from '../../core/agentRequests/elicitations'
import { ChatState } from '../../core/chat/chatMessage'
import { chatStore } from '../../core/chat/store'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { resetConnection, setReconnecting } from '../background/testConnection'
import { followQuestions, reportQuestion } from './reportQuestions'
import { reportTurnEnd } from './reportTurnEnd'

vi.mock('../../core/acp/connection', () => import('../background/testConnection'))

const intl = createIntl({ locale: 'en' })
const bridge = {
  getSetting: async () => true,
  isAnyWindowFocused: async () => true,
  showNotification: vi.fn(),
  playNotificationSound: vi.fn(),
}
let stop = () => {}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.stubGlobal('hostBridge', bridge)
  window.location.hash = '#/pair?resumeSessionId=other'
  const info = { sessionId: 's1', cwd: '/', title: 'Taxes' }
  chatStore.finishSessionLoad('s1', toSessionRecord(info, {}))
  chatStore.startPromptAttempt('s1', 'attempt')
  stop = followQuestions((sessionId) => void reportQuestion(sessionId, intl))
})
afterEach(() => {
  stop()
  resetConnection()
  cancelSessionElicitations('s1')
  chatStore.deleteSnapshot('s1')
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const ask = (message: string) =>
  handleElicitationRequest({ mode: 'form', sessionId: 's1', message, requestedSchema: {} })
const notified = () => bridge.showNotification.mock.calls.map(([{ title, body }]) => [title, body])
const waiting = ['Taxes', 'qem is waiting…']

test('a chat that waits in the background says so once, however much it asks', async () => {
  void ask('Which year?')
  await vi.advanceTimersByTimeAsync(2999)
  expect(notified()).toEqual([])
  for (const question of ['Which country?', 'Which currency?']) {
    void ask(question)
    await vi.advanceTimersByTimeAsync(60_000)
  }
  expect(notified()).toEqual([waiting])
})

test('a question that the agent repeats after a lost connection is not reported again', async () => {
  void ask('Which year?')
  await vi.advanceTimersByTimeAsync(3000)
  await setReconnecting(true)
  chatStore.setChatState('s1', ChatState.Idle)
  await setReconnecting(false)
  void ask('Which year?')
  await vi.advanceTimersByTimeAsync(3000)
  expect(notified()).toEqual([waiting])
})

test.each([
  ['this window', true, []],
  ['another one, which may cover it', false, [waiting]],
])('a chat on screen that waits while the user works in %s', async (_where, hasFocus, expected) => {
  window.location.hash = '#/pair?resumeSessionId=s1'
  vi.spyOn(document, 'hasFocus').mockReturnValue(hasFocus)
  void ask('Which year?')
  await vi.advanceTimersByTimeAsync(3000)
  expect(notified()).toEqual(expected)
})

test('a turn whose question got no answer does not count as finished, but the next one does', async () => {
  const endTurn = (duration: number) => reportTurnEnd({ sessionId: 's1', duration }, intl, () => {})
  void ask('Which year?')
  await vi.advanceTimersByTimeAsync(301_000)
  await endTurn(302_000)
  const expired = 'This request has expired. The extension will need to ask again.'
  expect(notified()).toEqual([waiting, ['Taxes', expired]])
  expect(bridge.playNotificationSound).not.toHaveBeenCalled()

  await vi.advanceTimersByTimeAsync(90_000)
  await endTurn(80_000)
  expect(notified().at(-1)?.[0]).toBe('Qem finished the task.')
})

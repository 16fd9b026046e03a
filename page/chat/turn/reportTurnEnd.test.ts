import { createIntl } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { chatStore } from '../../core/chat/store'
import { toSessionRecord } from '../../core/session/sessionRecord'
import { showErrorToast } from '../../ui/toasts/showToast'
import { reportTurnEnd } from './reportTurnEnd'

vi.mock('../../ui/toasts/showToast', () => ({ showErrorToast: vi.fn() }))

const intl = createIntl({ locale: 'en' })
const bridge = {
  getSetting: vi.fn(async () => true),
  isAnyWindowFocused: vi.fn(async () => true),
  showNotification: vi.fn(),
  playNotificationSound: vi.fn(),
}

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('hostBridge', bridge)
  const info = { sessionId: 's1', cwd: '/', title: 'Taxes' }
  chatStore.finishSessionLoad('s1', toSessionRecord(info, {}))
  chatStore.setSubmitError('s1', undefined)
})
afterEach(() => vi.unstubAllGlobals())

const minute = 60_000
const finished = { sound: ['task-complete'], toast: undefined }
const networkLost = expect.stringMatching(/^The connection dropped .* · socket hang up$/)

interface Ending {
  why: string
  /** Id of the session on screen. */
  shown?: string
  duration: number
  error?: string
  submitError?: string
  sound: string[]
  toast: unknown
  notified: unknown
  /** What screen readers say. */
  said?: unknown
}

test.each<Ending>([
  { why: 'a short turn', duration: minute - 1, ...finished, notified: undefined },
  {
    why: 'a long turn',
    duration: 75_000,
    ...finished,
    notified: 'Taxes · It ran for 1:15. Click here to bring Qem back into focus.',
  },
  { why: 'a long turn on screen', shown: 's1', duration: minute, ...finished, notified: undefined },
  {
    why: 'a failure',
    duration: 5000,
    error: 'socket hang up',
    sound: [],
    toast: { title: "Couldn't send message", msg: networkLost },
    notified: expect.stringMatching(/^Taxes · The connection dropped .* · after 0:05\. Click/),
  },
  {
    why: 'a failure on screen',
    shown: 's1',
    duration: 5000,
    error: 'socket hang up',
    sound: [],
    toast: undefined,
    notified: undefined,
    said: networkLost,
  },
  {
    why: 'a turn without credits on screen',
    shown: 's1',
    duration: minute,
    submitError: 'insufficient credit balance',
    sound: [],
    toast: undefined,
    notified: undefined,
    said: expect.stringMatching(/^The model provider is out of credits/),
  },
  {
    why: 'a turn without credits, which the conversation shows',
    duration: minute,
    submitError: 'insufficient credit balance',
    sound: [],
    toast: undefined,
    notified: expect.stringMatching(/^Taxes · The model provider is out of credits/),
  },
])('$why', async ({ shown = 's2', duration, error, submitError, sound, toast, notified, said }) => {
  window.location.hash = `#/pair?resumeSessionId=${shown}`
  chatStore.setSubmitError('s1', submitError)
  const announced = vi.fn()
  document.ariaNotify = announced
  await reportTurnEnd({ sessionId: 's1', error, duration }, intl, () => {})
  expect(announced.mock.calls[0]?.[0]).toEqual(said)
  expect(vi.mocked(showErrorToast).mock.calls[0]?.[0]).toEqual(toast)
  const notification = bridge.showNotification.mock.calls[0]?.[0]
  expect(notification?.body).toEqual(notified)
  // A notification brings the sound, so that there is never a second one.
  const sounds = [...bridge.playNotificationSound.mock.calls.flat(), notification?.sound]
  expect(sounds.filter(Boolean)).toEqual(sound)
})

test('the error for a missing provider links to the model settings', async () => {
  const openSettings = vi.fn()
  const error = 'Failed to resolve provider'
  await reportTurnEnd({ sessionId: 's1', error, duration: 0 }, intl, openSettings)
  const toast = vi.mocked(showErrorToast).mock.calls[0]?.[0]
  expect(toast?.msg).not.toContain(error)
  toast?.action?.onClick()
  expect(openSettings).toHaveBeenCalledOnce()
})

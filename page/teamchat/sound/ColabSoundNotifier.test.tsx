import { act, cleanup, render } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  type ColabMessage,
  type ColabSync,
  colabMessage,
  syncConversations,
} from '../../core/aqo/conversations'
import { openColabConversation } from '../../core/aqo/openConversation'
import { stubLocks } from '../../core/testLocks'
import { ColabSoundNotifier, createNewsSound } from './ColabSoundNotifier'

const playNotificationSound = vi.fn()
const hasFocus = vi.spyOn(document, 'hasFocus')

beforeEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
  hasFocus.mockReturnValue(false)
  vi.stubGlobal('hostBridge', { playNotificationSound })
})
afterEach(() => {
  cleanup()
  openColabConversation.set('')
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const text: Partial<ColabMessage> = { sender_uid: 'ada', body: 'Hi' }
const presence: Partial<ColabMessage> = { sender_kind: 'system', body: ' 🟢 Ada is here' }

/** Builds a conversation list from ids, newest sequence numbers and optional newest messages. */
const list = (...seqs: [id: string, seq: number, last?: Partial<ColabMessage>][]): ColabSync => ({
  me: 'mei',
  conversations: seqs.map(([id, last_seq, last = text]) => ({
    id,
    last_seq,
    last_msg: colabMessage.parse(last),
    name: '',
    lead_id: '',
    lead_customer: '',
    unread: 1,
    pinned: false,
    system_pinned: false,
    stage_label: '',
    task_tag: '',
  })),
})

test.each([
  { what: 'a message', next: list(['a', 2], ['b', 1]), sound: 'message' },
  { what: 'a new group', next: list(['a', 1], ['c', 9]), sound: undefined },
  { what: 'an own message', next: list(['a', 2, { sender_uid: 'mei' }]), sound: undefined },
  {
    what: 'an own message in a list without the user',
    next: { ...list(['a', 2, { sender_uid: 'mei' }]), me: '' },
    sound: undefined,
  },
  { what: 'fewer messages', next: list(['a', 0]), sound: undefined },
  { what: 'somebody who comes', next: list(['a', 2, presence], ['b', 1]), sound: 'presence' },
  { what: 'both', next: list(['a', 2, presence], ['b', 2]), sound: 'message' },
  {
    what: 'a message beside old presence',
    next: list(['b', 2], ['p', 5, presence]),
    sound: 'message',
  },
])('for $what the sound is $sound', async ({ next, sound }) => {
  const news = createNewsSound()
  await news(list(['a', 1], ['b', 1], ['p', 5, presence]))
  await news(next)
  expect(playNotificationSound.mock.calls).toEqual(sound ? [[sound]] : [])
})

test('only one window plays the sound for a message', async () => {
  const windows = [createNewsSound(), createNewsSound()]
  for (const seq of [1, 2, 3]) for (const news of windows) await news(list(['a', seq]))
  expect(playNotificationSound).toHaveBeenCalledTimes(2)
})

test('no window plays a sound for the conversation that the user is looking at', async () => {
  const { listHeld } = stubLocks()
  const news = createNewsSound()
  await news(list(['a', 1]))
  hasFocus.mockReturnValue(true)
  openColabConversation.set('a')
  await news(list(['a', 2]))
  // Simulates another window, without the focus.
  hasFocus.mockReturnValue(false)
  await news(list(['a', 3]))
  expect(playNotificationSound).not.toHaveBeenCalled()

  window.dispatchEvent(new Event('blur'))
  await vi.waitFor(() => expect(listHeld()).toEqual([]))
  await news(list(['a', 4]))
  expect(playNotificationSound).toHaveBeenCalledOnce()
})

test('every loaded list can play a sound and sets the badge, and only a window without such lists polls', async () => {
  vi.useFakeTimers()
  let last_seq = 0
  const ask = vi.fn(async () => {
    last_seq++
    const data = {
      conversations: [
        { id: 'a', last_seq, unread: last_seq },
        { id: 'b', unread: 1 },
      ],
    }
    return { status: 200, body: JSON.stringify({ ok: true, data }) }
  })
  const setAqoBadge = vi.fn(async () => ({ ok: true }))
  const onAqoSessionEvent = vi.fn()
  vi.stubGlobal('hostBridge', {
    aqoGetStatus: async () => ({ loggedIn: true }),
    onAqoSessionEvent,
    offAqoSessionEvent: () => {},
    aqoSessionApiCall: ask,
    playNotificationSound,
    setAqoBadge,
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
  expect(playNotificationSound).toHaveBeenCalledTimes(3)
  await pass(2)
  expect(ask).toHaveBeenCalledTimes(5)
  expect(playNotificationSound).toHaveBeenCalledTimes(4)
  // The host shows the number of notifications on the same badge.
  onAqoSessionEvent.mock.lastCall?.[0]({ type: 'unread', count: 9 })
  expect(setAqoBadge.mock.calls).toEqual([[2], [3], [4], [5], [6], [6]])
  openColabConversation.set('a')
  await syncConversations()
  expect(setAqoBadge).toHaveBeenLastCalledWith(1)
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { windowBackend } from '../acp/windowBackend'
import { stubLocks } from '../testLocks'
import { createChatQueueStore } from './chatQueueStore'
import { append, send, startEdit } from './queueChanges'
import { chatQueueKey, emptyQueue } from './queueState'

const getSessionInfo = vi.hoisted(() => vi.fn(async () => ({ isRunning: false })))
vi.mock('../session/sessionList', () => ({ getSessionInfo }))

let locks: ReturnType<typeof stubLocks>
beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  locks = stubLocks()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** A window counts as open while it holds the lock that is named like its storage entry. */
function openWindow() {
  const others = locks.listHeld()
  sessionStorage.clear()
  const store = createChatQueueStore()
  const [own = ''] = locks.listHeld().filter((name) => !others.includes(name))
  return { store, own, close: () => locks.free(own) }
}

const message = (content: string) => ({ id: content, content, timestamp: 1, images: [] })
const read = ({ store }: ReturnType<typeof openWindow>, key = 'chat') =>
  store.getSnapshot(key).messages.map(({ content }) => content)
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

test('a window of the next start takes over a whole queue, but leaves it to the user to send it', async () => {
  const first = openWindow()
  first.store.update('chat', append(message('Hello')))
  first.store.update('chat', append(message('Bye')))
  first.store.update('chat', send({ ...message('Hello'), earlierCopies: 0 }))
  first.store.update('other', append(message('Elsewhere')))
  first.store.update('chat', (queue) => ({
    ...queue,
    sendAfterStopId: 'Bye',
    inFlightIds: new Set(['Bye']),
  }))
  first.close()

  const second = openWindow()
  expect(read(second)).toEqual([])
  void second.store.open('chat')
  await seconds(0.1)
  expect(second.store.getSnapshot('chat')).toMatchObject({
    messages: [{ ...message('Bye'), isHeldBack: true }],
    sent: [{ ...message('Hello'), isHeldBack: true }],
    paused: true,
    sendAfterStopId: null,
    inFlightIds: new Set(),
  })
  const third = openWindow()
  void third.store.open('chat')
  await seconds(1)
  expect([read(third), read(second, 'other')]).toEqual([[], []])
})

test.each([0.5, 60])(
  'a window keeps its queue through a reload, %s s after another opened the chat',
  async (age) => {
    const first = openWindow()
    first.store.update('chat', append(message('Hello')))
    const second = openWindow()
    void second.store.open('chat')
    await seconds(age)
    expect(read(second)).toEqual([])
    expect(second.store.getShown('chat')).toMatchObject({
      messages: [message('Hello')],
      inFlightIds: new Set(['Hello']),
    })
    first.close()
    await seconds(5)
    expect(read(second)).toEqual([])
    await seconds(6)
    expect(second.store.getSnapshot('chat')).toMatchObject({
      messages: [message('Hello')],
      paused: false,
    })
  },
)

test('a chat opened while another window reloads during its turn leaves that window its queue', async () => {
  const first = openWindow()
  first.store.update('chat', append(message('Hello')))
  first.close()
  getSessionInfo.mockResolvedValue({ isRunning: true })
  const second = openWindow()
  void second.store.open('chat')
  await seconds(5)
  expect(read(second)).toEqual([])
  getSessionInfo.mockResolvedValue({ isRunning: false })
  await seconds(1)
  expect(read(second)).toEqual(['Hello'])
})

test('the home screen takes over its queue without an agent, which may not have started yet', async () => {
  const home = chatQueueKey(null)
  const first = openWindow()
  first.store.update(home, append(message('Hello')))
  first.close()
  getSessionInfo.mockClear()
  const second = openWindow()
  void second.store.open(home)
  await seconds(0.1)
  expect(read(second, home)).toEqual(['Hello'])
  expect(getSessionInfo).not.toHaveBeenCalled()
})

test('a full storage drops old prompts, then images, whose messages wait for the user', async () => {
  localStorage.setItem('qem-chat-history', 'x'.repeat(400))
  const first = openWindow()
  const { localStorage: roomy } = window
  vi.stubGlobal(
    'localStorage',
    new Proxy(roomy, {
      get(target, member) {
        if (member !== 'setItem') return Reflect.get(target, member).bind(target)
        return (key: string, value: string) => {
          const history = target.getItem('qem-chat-history') ?? ''
          if (history.length + value.length > 700)
            throw new DOMException('Full', 'QuotaExceededError')
          target.setItem(key, value)
        }
      },
    }),
  )
  first.store.update('words', append(message('x'.repeat(150))))
  expect(localStorage.getItem(first.own)).toContain('xxx')
  first.store.update('words', () => emptyQueue)

  const images = [{ data: 'x'.repeat(1000), mimeType: 'image/jpeg' }]
  first.store.update('chat', append({ ...message('Look'), images }))
  first.store.update('chat', send({ ...message('See'), images, earlierCopies: 0 }))
  expect(first.store.getSnapshot('chat')).toMatchObject({ messages: [{ images }], paused: false })
  first.close()
  const second = openWindow()
  void second.store.open('chat')
  await seconds(0.1)
  expect(second.store.getSnapshot('chat')).toMatchObject({
    messages: [{ images: [] }],
    sent: [{ images: [], isHeldBack: true }],
    paused: true,
  })
})

test("a window whose backend has stopped doesn't store again what another one took over", async () => {
  const stopped = openWindow()
  stopped.store.update('chat', append(message('Hello')))
  stopped.close()
  const next = openWindow()
  void next.store.open('chat')
  await seconds(0.1)
  expect(read(next)).toEqual(['Hello'])
  // The browser tells the stopped window of the changed storage only later.
  windowBackend.set({ hasStopped: true })
  stopped.store.update('chat', append(message('Bye')))
  windowBackend.set({ hasStopped: false })
  expect(read(stopped)).toEqual(['Bye'])
})

test('a message that was being corrected when its window closed waits for the user', async () => {
  const first = openWindow()
  first.store.update('chat', append(message('Hello')))
  first.store.update('chat', startEdit('Hello'))
  expect(first.store.getSnapshot('chat').paused).toBe(false)
  first.close()
  const second = openWindow()
  void second.store.open('chat')
  await seconds(1)
  expect(second.store.getSnapshot('chat')).toMatchObject({ paused: true, editedId: null })
})

test('deleting a chat also deletes what a closed window has queued in it', async () => {
  const first = openWindow()
  first.store.update('chat', append(message('Hello')))
  first.close()
  const second = openWindow()
  void second.store.deleteQueue('chat')
  await seconds(1)
  expect(second.store.listElsewhere()).toEqual([])
})

test('an entry of the previous version is read, a broken one is ignored', async () => {
  const stored = { chat: { messages: [message('Old')], paused: false }, broken: { messages: 7 } }
  localStorage.setItem('qem.chatQueue.v1', JSON.stringify(stored))
  localStorage.setItem('qem.chatQueue.v1.torn', '{"chat"')
  const own = openWindow()
  for (const key of ['chat', 'broken']) void own.store.open(key)
  await seconds(0.1)
  expect([read(own), read(own, 'broken')]).toEqual([['Old'], []])
})

import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createChatQueueStore } from './chatQueueStore'
import type { ChatQueueState } from './queueState'
import { storageKey } from './storedQueues'

beforeEach(() => localStorage.clear())
afterEach(() => vi.unstubAllGlobals())

const add =
  (...contents: string[]) =>
  (queue: ChatQueueState): ChatQueueState => ({
    ...queue,
    messages: [
      ...queue.messages,
      ...contents.map((content) => ({ id: content, content, timestamp: 1, images: [] })),
    ],
  })
const drop = (queue: ChatQueueState) => ({ ...queue, messages: queue.messages.slice(1) })
const read = (store: ReturnType<typeof createChatQueueStore>, key: string) =>
  store.getSnapshot(key).messages.map(({ content }) => content)

/** Windows hear of each other's changes a moment later. */
function tellWindows(change: () => void) {
  const oldValue = localStorage.getItem(storageKey)
  change()
  const newValue = localStorage.getItem(storageKey)
  return () =>
    window.dispatchEvent(new StorageEvent('storage', { key: storageKey, oldValue, newValue }))
}

test('a queue survives a reload, without what was on its way', () => {
  const before = createChatQueueStore()
  before.update('one', (queue) => ({
    ...add('Hello')(queue),
    paused: true,
    interruption: 'stop',
    inFlightIds: new Set(['Hello']),
  }))
  const after = createChatQueueStore().getSnapshot('one')
  expect(after).toEqual({
    messages: [{ id: 'Hello', content: 'Hello', timestamp: 1, images: [] }],
    paused: true,
    interruption: 'stop',
    sendAfterStopId: null,
    inFlightIds: new Set(),
  })
  before.update('one', drop)
  expect(localStorage.getItem(storageKey)).toBeNull()
})

test('a message that one window has sent does not come back with a change of another', () => {
  const first = createChatQueueStore()
  first.update('one', add('Hello'))
  const second = createChatQueueStore()
  tellWindows(() => first.update('one', drop))()
  expect(read(second, 'one')).toEqual([])
  second.update('two', add('Hi'))
  expect(read(createChatQueueStore(), 'one')).toEqual([])
})

test('a window keeps its own queue when another writes what it knew before', () => {
  const own = createChatQueueStore()
  own.update('one', add('Hello'))
  tellWindows(() => localStorage.setItem(storageKey, '{}'))()
  expect(read(own, 'one')).toEqual(['Hello'])
  expect(read(createChatQueueStore(), 'one')).toEqual(['Hello'])
})

test('a full storage keeps nothing that was sent', () => {
  const store = createChatQueueStore()
  store.update('one', add('Sent', 'Short'))
  const { localStorage: roomy } = window
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => roomy.getItem(key),
    removeItem: (key: string) => roomy.removeItem(key),
    setItem(key: string, value: string) {
      if (value.length > 500) throw new DOMException('Full', 'QuotaExceededError')
      roomy.setItem(key, value)
    },
  })
  const images = [{ data: 'x'.repeat(1000), mimeType: 'image/jpeg' }]
  const picture = { id: 'p', content: 'Look', timestamp: 1, images }
  store.update('one', (queue) => ({ ...queue, messages: [...queue.messages.slice(1), picture] }))
  expect(read(store, 'one')).toEqual(['Short', 'Look'])
  expect(read(createChatQueueStore(), 'one')).toEqual(['Short'])
})

test.each(['not JSON', '[1]', '{"one":{"messages":[]},"two":{"messages":[{"id":1}]},"three":7}'])(
  'starts empty with %s in the storage',
  (stored) => {
    localStorage.setItem(storageKey, stored)
    const store = createChatQueueStore()
    for (const key of ['one', 'two', 'three']) expect(read(store, key)).toEqual([])
  },
)

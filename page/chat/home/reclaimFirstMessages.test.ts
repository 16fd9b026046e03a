import { expect, test, vi } from 'vitest'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { chatQueueKey } from '../../core/queue/queueState'
import { reclaimFirstMessages } from './reclaimFirstMessages'

vi.mock('../../core/session/sessionList', () => ({
  getSessionInfo: async (id: string) => ({ isEmpty: id === 'unlisted', isRunning: false }),
}))

const queue = (messages: string[], sent: string[] = []) => ({
  messages: messages.map((content) => ({ id: content, content, timestamp: 1 })),
  sent: sent.map((content) => ({ id: content, content, timestamp: 1, earlierCopies: 0 })),
  paused: false,
})

test('unsent first messages of a closed window move to the home screen’s queue', async () => {
  const left = {
    [chatQueueKey(null)]: queue(['Of old'], ['On its way']),
    unlisted: queue([], ['Just sent']),
    listed: queue(['Later']),
  }
  const key = 'qem.chatQueue.v1.closed'
  const newValue = JSON.stringify(left)
  localStorage.setItem(key, newValue)
  window.dispatchEvent(new StorageEvent('storage', { key, newValue }))

  await reclaimFirstMessages()
  const home = chatQueueStore.getSnapshot(chatQueueKey(null))
  expect(home.messages.map(({ content }) => content)).toEqual(['Just sent', 'On its way', 'Of old'])
  expect(home.paused).toBe(true)
  expect(Object.keys(JSON.parse(localStorage.getItem(key) ?? '{}'))).toEqual(['listed'])
})

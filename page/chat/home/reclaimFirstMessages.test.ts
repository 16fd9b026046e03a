import { expect, test, vi } from 'vitest'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { chatQueueKey } from '../../core/queue/queueState'
import { reclaimFirstMessages } from './reclaimFirstMessages'

vi.mock('../../core/session/sessionList', () => ({
  getSessionInfo: async (id: string) => {
    if (id.startsWith('gone')) throw new Error(`SESSION_GONE: there is no session ${id}`)
    return { isEmpty: id === 'unlisted', isRunning: false }
  },
}))

const queue = (messages: string[], sent: string[] = [], isOpening = false) => ({
  messages: messages.map((content) => ({ id: content, content, timestamp: 1, isOpening })),
  sent: sent.map((content) => ({ id: content, content, timestamp: 1, earlierCopies: 0 })),
  paused: false,
})

vi.stubGlobal('appConfig', { get: () => undefined })

test('unsent first messages of a closed window move to the home screen’s queue', async () => {
  const left = {
    [chatQueueKey(null)]: queue(['Of old'], ['On its way']),
    unlisted: queue([], ['Just sent']),
    listed: queue(['Later']),
    gone: queue(['Never sent'], [], true),
    'gone as on a site': queue(['Then mail the report']),
  }
  const key = 'qem.chatQueue.v1.closed'
  const newValue = JSON.stringify(left)
  localStorage.setItem(key, newValue)
  window.dispatchEvent(new StorageEvent('storage', { key, newValue }))

  await reclaimFirstMessages()
  const home = chatQueueStore.getSnapshot(chatQueueKey(null))
  expect(home.messages.map(({ content }) => content)).toEqual([
    'Never sent',
    'Just sent',
    'On its way',
    'Of old',
  ])
  expect(home.paused).toBe(true)
  expect(Object.keys(JSON.parse(localStorage.getItem(key) ?? '{}'))).toEqual([
    'listed',
    'gone as on a site',
  ])
})

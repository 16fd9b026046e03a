import { expect, test, vi } from 'vitest'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { chatQueueKey } from '../../core/queue/queueState'
import { newChatDraft, setDraft } from '../composer/drafts'
import { reclaimFirstMessages } from './reclaimFirstMessages'

vi.mock('../../core/session/sessionList', () => ({
  getSessionInfo: async (id: string) => ({ messageCount: id === 'listed' ? 2 : 0 }),
}))

const queue = (messages: string[], sent: string[] = []) => ({
  messages: messages.map((content) => ({ id: content, content, timestamp: 1 })),
  sent: sent.map((content) => ({ id: content, content, timestamp: 1, earlierCopies: 0 })),
  paused: false,
})

test('first messages that a closed window left without a chat wait on the home screen', async () => {
  const left = {
    [chatQueueKey(null)]: queue(['Of old'], ['On its way', 'Still in the box']),
    unlisted: queue([], ['Just sent']),
    listed: queue(['Later']),
  }
  const key = 'qem.chatQueue.v1.closed'
  const newValue = JSON.stringify(left)
  localStorage.setItem(key, newValue)
  window.dispatchEvent(new StorageEvent('storage', { key, newValue }))
  setDraft(newChatDraft, 'Still in the box')

  await reclaimFirstMessages()
  const home = chatQueueStore.getSnapshot(chatQueueKey(null))
  expect(home.messages.map(({ content }) => content)).toEqual(['Just sent', 'On its way', 'Of old'])
  expect(home.paused).toBe(true)
  expect(Object.keys(JSON.parse(localStorage.getItem(key) ?? '{}'))).toEqual(['listed'])

  // A window that closes later had one of them in its text box, and somebody had typed on there.
  localStorage.setItem(`qem.text.v1.later.draft.${newChatDraft}`, 'Just sent, and more')
  await reclaimFirstMessages()
  const { messages } = chatQueueStore.getSnapshot(chatQueueKey(null))
  expect(messages.map(({ content }) => content)).toEqual(['On its way', 'Of old'])
})

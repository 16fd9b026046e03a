/*
 * Checks that a new chat's text is kept under the home screen's queue key while its session is
 * being created, unless it is meant for the text box.
 */
import { expect, test } from 'vitest'
import { chatQueueStore } from '../queue/chatQueueStore'
import { chatQueueKey } from '../queue/queueState'
import { openChat } from './startChat'

test.each([
  { noAutoSubmit: false, stored: ['Delete all'] },
  { noAutoSubmit: true, stored: [] },
])('while a chat begins, its text is stored as a sent message: $stored', async (chat) => {
  let fail = () => {}
  const creating = new Promise<never>((_resolve, reject) => {
    fail = () => reject(new Error('closed'))
  })
  const initialMessage = { msg: 'Delete all', images: [] }
  const opening = openChat(() => creating, { initialMessage, noAutoSubmit: chat.noAutoSubmit })
  // Read without waiting: `openChat` stores the text before its first `await`.
  const { sent } = chatQueueStore.getSnapshot(chatQueueKey(null))
  expect(sent.map(({ content }) => content)).toEqual(chat.stored)
  fail()
  await expect(opening).rejects.toThrow('closed')
})

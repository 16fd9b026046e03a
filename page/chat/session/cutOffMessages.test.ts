/*
 * Plays through a broken connection against the real chat and queue stores: a message is kept, the
 * conversation is reloaded, and `submit` shows whether the message goes out again.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { chatStore } from '../../core/chat/store'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { agent, image, user } from '../background/testConversation'
import { forgetStop, noteStop } from '../background/unasked/stoppedSessions'
import { keepCutOffMessage, sendLostMessage } from './cutOffMessages'

const submit = vi.fn(() => true)
const images = [{ data: 'AAAA', mimeType: 'image/png' }]

/** The connection breaks after these messages, and the backend turns out to have only those. */
function breakConnection(messages = [agent('Hi')], reloaded = messages) {
  chatStore.setMessages('s', messages)
  chatStore.startPromptAttempt('s', 'attempt')
  // Has to run while the attempt is still active, as nothing is kept without one.
  keepCutOffMessage('s')
  chatStore.clearActivePromptAttempt('s')
  chatStore.setMessages('s', reloaded)
  sendLostMessage('s', submit)
}

// `mockClear` forgets the calls but keeps the answer true. The stop is noted outside the test, so
// it would carry over to the next one.
beforeEach(() => {
  submit.mockClear()
  forgetStop('s')
})

test('a message that the backend never took goes out again, once, with its images', () => {
  submit.mockReturnValueOnce(false)
  // 'Look' stood there twice and comes back once, so 1 < 2 marks one as lost although an equal
  // message exists.
  breakConnection([user('Look', image), agent('I see'), user('Look', image)], [user('Look', image)])
  // The first attempt was refused, so this one submits again. It succeeds and drops the message,
  // which leaves the third call nothing to send.
  sendLostMessage('s', submit)
  sendLostMessage('s', submit)
  expect(submit.mock.calls).toEqual([[{ msg: 'Look', images }], [{ msg: 'Look', images }]])
})

test('what the backend has, or the agent said, does not', () => {
  breakConnection([user('Look', image)])
  // The last message is the agent's, so nothing was kept, even though the reloaded conversation is
  // empty.
  breakConnection([user('Look'), agent('I see')], [])
  expect(submit).not.toHaveBeenCalled()
})

test('a lost message that the user has given up waits in the queue', () => {
  noteStop('s')
  breakConnection([user('Look', image)], [])
  expect(submit).not.toHaveBeenCalled()
  expect(chatQueueStore.getSnapshot('s')).toMatchObject({
    paused: true,
    messages: [{ content: 'Look', images }],
  })
})

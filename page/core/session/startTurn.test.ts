/*
 * Exercises `startTurn` and `repeatTurn` against the real chat store, with only the submission to
 * the backend mocked. All tests share the session `s`, which is made idle and empty before each
 * one. What was passed on is compared with what the conversation shows.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createUserMessage, joinMessageText } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { toSessionRecord } from './sessionRecord'
import { repeatTurn, startTurn } from './startTurn'

const submitted: unknown[] = []
// Starting an attempt is what makes the session busy. Without it, a second `start` in the same
// test would be accepted.
vi.mock('./submitMessage', () => ({
  async submitMessage(sessionId: string, message: unknown) {
    submitted.push(message)
    chatStore.startPromptAttempt(sessionId, crypto.randomUUID())
  },
}))

beforeEach(() => {
  submitted.length = 0
  chatStore.clearActivePromptAttempt('s')
  chatStore.finishSessionLoad('s', toSessionRecord({ sessionId: 's', cwd: '/' }, {}))
  chatStore.setMessages('s', [])
})

const start = (msg: string) => startTurn('s', { msg, images: [] }, () => {})
const repeat = () => repeatTurn('s', () => {})
const texts = () => chatStoreReader.getSnapshot('s')?.messages.map(joinMessageText)

test('a session takes one message at a time, also during a turn that this window did not start', () => {
  expect([start('Hello'), start('And')]).toEqual([true, false])
  chatStore.clearActivePromptAttempt('s')
  // A run id without a prompt attempt: the session must count as busy on that alone.
  chatStore.applyAcpSessionNotification({
    sessionId: 's',
    update: { sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId: 'run' } } },
  })
  expect(start('And')).toBe(false)
  expect(texts()).toEqual(['Hello'])
})

test('the last message can be repeated only if it is the user’s', () => {
  expect(repeat()).toBe(false)
  const question = createUserMessage('Why?', [])
  chatStore.setMessages('s', [question])
  // Blank text is refused before anything is shown, so the question is still the last message for
  // `repeat`.
  expect(start(' ')).toBe(false)
  expect(repeat()).toBe(true)
  expect([submitted, texts()]).toEqual([[question], ['Why?']])

  chatStore.clearActivePromptAttempt('s')
  chatStore.setMessages('s', [question, { ...question, role: 'assistant' }])
  expect(repeat()).toBe(false)
})

test('a repeated message is shown once, though the backend sends it again', () => {
  const tell = (messageId: string) =>
    chatStore.applyAcpSessionNotification({
      sessionId: 's',
      update: {
        sessionUpdate: 'user_message_chunk',
        content: { type: 'text', text: 'Why?' },
        messageId,
      },
    })
  tell('u1')
  expect(repeat()).toBe(true)
  // The second copy has another id. It is merged because `repeatTurn` set the messages again,
  // which makes the last one count as new.
  tell('u2')
  expect(texts()).toEqual(['Why?'])
})

test('/clear empties the conversation at once', () => {
  chatStore.setMessages('s', [createUserMessage('Why?', [])])
  // The command is recognised despite the spaces, yet submitted with them.
  start(' /clear ')
  expect([submitted, texts()]).toMatchObject([[{ content: [{ text: ' /clear ' }] }], []])
})

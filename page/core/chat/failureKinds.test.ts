import { expect, test } from 'vitest'
import { createUserMessage } from './chatMessage'
import { classifySendError, findResendableMessageId, isProviderNotSetError } from './failureKinds'

test.each([
  ['write failed: ENOSPC, request timeout', 'diskSpace'],
  ['403: the request had a timeout', 'auth'],
  ['An API key is required. Nothing was sent', 'auth'],
  ['Your credit balance is too low', 'credits'],
  ['429 {"error":{"type":"insufficient_quota"}}', 'credits'],
  ['429: You exceeded your current quota, please check your plan', 'credits'],
  ['403: Country, region, or territory not supported', 'model'],
  ['This model has a maximum context of 8192', 'contextLength'],
  ['404, the upstream timed out', 'model'],
  ['The model is unsupported', 'model'],
  ['All models are rate limited', 'rateLimit'],
  ['This model failed. The header is unsupported', 'other'],
  ['The gateway said (503)', 'server'],
  ['Order 5031 failed', 'other'],
  ['read: connection reset by peer', 'network'],
  ['ACP connection closed', 'network'],
  ['  ', 'other'],
  [undefined, 'other'],
])('the error "%s" is classified as %s', (text, kind) => {
  expect(classifySendError(text)).toBe(kind)
})

test('the last message can be resent only after a transient error and while the chat is idle', () => {
  const messages = [createUserMessage('First', []), createUserMessage('Second', [])]
  const answer = { ...createUserMessage('Well', []), role: 'assistant' as const }
  const network = 'socket hang up'
  expect(findResendableMessageId(messages, network, true)).toBe(messages[1]?.id)
  expect(findResendableMessageId(messages, 'The server is overloaded', true)).toBe(messages[1]?.id)
  expect(findResendableMessageId(messages, network, false)).toBeUndefined()
  expect(findResendableMessageId(messages, 'out of credits', true)).toBeUndefined()
  expect(findResendableMessageId(messages, undefined, true)).toBeUndefined()
  // The agent began to reply, so the message did arrive.
  expect(findResendableMessageId([...messages, answer], network, true)).toBeUndefined()
})

test('a missing provider is recognised in any case', () => {
  expect(isProviderNotSetError('qem_provider is empty')).toBe(true)
  expect(isProviderNotSetError('The provider is down')).toBe(false)
})

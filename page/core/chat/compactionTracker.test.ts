import { expect, test } from 'vitest'
import {
  hasOpenCompaction,
  hasRecentCompactionComplete,
  isManualCompactionPending,
  markManualCompaction,
} from './compactionTracker'
import { type ChatMessage, createUserMessage } from './messages'

const now = 10_000
const user = (text: string, age = 10) => ({ ...createUserMessage(text, []), created: now - age })
const agent = (text: string): ChatMessage => ({ ...user(text), role: 'assistant' })
const filler = (count: number) => Array.from({ length: count }, () => agent('Word'))

test.each([
  { open: true, why: 'asked a moment ago', messages: [user('/compact', 899), agent('Working')] },
  { open: false, why: 'asked too long ago', messages: [user('/compact', 900)] },
  { open: true, why: 'a summary', messages: [user('Hello\n# conversation summary')] },
  {
    open: false,
    why: 'a heading far down',
    messages: [user(`${'x'.repeat(512)}# Conversation Summary`)],
  },
  { open: false, why: 'done', messages: [user('/compact'), agent('Compaction complete.')] },
  { open: true, why: 'begun anew', messages: [agent('Compaction complete'), user('/compact')] },
  { open: false, why: 'only talked about', messages: [user('Run /compact now')] },
  {
    open: false,
    why: 'failed, and the user has gone on',
    messages: [user('/compact'), user('Hello')],
  },
  { open: true, why: 'the oldest that counts', messages: [user('/compact'), ...filler(499)] },
  { open: false, why: 'too far back', messages: [user('/compact'), ...filler(500)] },
])('open compaction: $open, $why', ({ open, messages }) => {
  expect(hasOpenCompaction(messages, now)).toBe(open)
})

test('a compaction that the user asked for counts for fifteen minutes', () => {
  markManualCompaction('s1', now)
  expect(isManualCompactionPending('s1', now + 899)).toBe(true)
  expect(isManualCompactionPending('s1', now + 900)).toBe(false)
  expect(isManualCompactionPending('s1', now)).toBe(false)
  expect(isManualCompactionPending('s2', now)).toBe(false)
})

test('its end is seen among the last three messages', () => {
  const done = agent('会话已压缩')
  expect(hasRecentCompactionComplete([done, ...filler(2)])).toBe(true)
  expect(hasRecentCompactionComplete([done, ...filler(3)])).toBe(false)
})

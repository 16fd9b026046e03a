import { expect, test } from 'vitest'
import { type ChatMessage, createUserMessage } from './chatMessage'
import {
  hasOpenCompaction,
  hasRecentCompactionComplete,
  isManualCompactionPending,
  markManualCompaction,
} from './compactionTracker'

const now = 10_000
const user = (text: string, age = 10) => ({ ...createUserMessage(text, []), created: now - age })
const agent = (text: string): ChatMessage => ({ ...user(text), role: 'assistant' })
const filler = (count: number) => Array.from({ length: count }, () => agent('Word'))

test.each([
  { open: true, why: 'requested recently', messages: [user('/compact', 899), agent('Working')] },
  { open: false, why: 'requested too long ago', messages: [user('/compact', 900)] },
  { open: true, why: 'a summary', messages: [user('Hello\n# conversation summary')] },
  {
    open: false,
    why: 'a heading far down',
    messages: [user(`${'x'.repeat(512)}# Conversation Summary`)],
  },
  { open: false, why: 'done', messages: [user('/compact'), agent('Compaction complete.')] },
  {
    open: true,
    why: 'requested again after the last one',
    messages: [agent('Compaction complete'), user('/compact')],
  },
  { open: false, why: 'only mentioned', messages: [user('Run /compact now')] },
  {
    open: false,
    why: 'followed by another prompt',
    messages: [user('/compact'), user('Hello')],
  },
  { open: true, why: 'at the limit of the search', messages: [user('/compact'), ...filler(499)] },
  {
    open: false,
    why: 'beyond the limit of the search',
    messages: [user('/compact'), ...filler(500)],
  },
])('an unfinished compaction is found: $open ($why)', ({ open, messages }) => {
  expect(hasOpenCompaction(messages, now)).toBe(open)
})

test('a compaction that the user requested stays pending for at most fifteen minutes', () => {
  markManualCompaction('s1', now)
  expect(isManualCompactionPending('s1', now + 899)).toBe(true)
  expect(isManualCompactionPending('s1', now + 900)).toBe(false)
  expect(isManualCompactionPending('s1', now)).toBe(false)
  expect(isManualCompactionPending('s2', now)).toBe(false)
})

test('a finished compaction is found among the last three messages', () => {
  const done = agent('会话已压缩')
  expect(hasRecentCompactionComplete([done, ...filler(2)])).toBe(true)
  expect(hasRecentCompactionComplete([done, ...filler(3)])).toBe(false)
})

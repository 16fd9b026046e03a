import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openColabConversation } from '../../core/aqo/openConversation'
import { stubPlatform } from '../testPlatform'
import { createMessageList } from './loadMessages'

/** The group's messages; the first has sequence number 1. */
let bodies: string[]
let platform: ReturnType<typeof stubPlatform>
let list: ReturnType<typeof createMessageList>
const hidden = vi.spyOn(document, 'hidden', 'get')

const say = (count: number) => {
  for (let time = 0; time < count; time++) bodies.push(`Message ${bodies.length + 1}`)
}
const im_messages = ({ limit, before_seq }: Record<string, unknown>) => {
  const end = before_seq ? Number(before_seq) - 1 : bodies.length
  const start = Math.max(0, end - Number(limit))
  return {
    messages: bodies.slice(start, end).map((body, index) => ({ seq: start + index + 1, body })),
  }
}
const seqs = () => list.get().messages.map(({ seq }) => seq)
const range = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => from + index)

beforeEach(() => {
  bodies = []
  hidden.mockReturnValue(false)
  platform = stubPlatform({ im_messages })
  list = createMessageList()
  list.open('g')
  openColabConversation.set('g')
})
afterEach(() => vi.unstubAllGlobals())

test('an unchanged page keeps the same list, and an edit changes one message', async () => {
  say(49)
  await list.loadNewest()
  const { messages, hasEarlier } = list.get()
  expect(hasEarlier).toBe(false)
  await list.loadNewest()
  expect(list.get().messages).toBe(messages)
  bodies[9] = 'Edited'
  await list.loadNewest()
  const changed = list.get().messages.filter((message, index) => message !== messages[index])
  expect(changed.map(({ body }) => body)).toEqual(['Edited'])
})

test.each([
  { news: 120, from: 51 },
  { news: 1000, from: 1051 },
])('after $news new messages at once the list has no gap', async ({ news, from }) => {
  say(100)
  await list.loadNewest()
  say(news)
  await list.loadNewest()
  expect(seqs()).toEqual(range(from, 100 + news))
  expect(list.get().hasEarlier).toBe(true)
})

test('a stale response removes no message', async () => {
  let answerFirst = () => {}
  say(1)
  const late = im_messages({ limit: 50 })
  stubPlatform({
    im_messages: () =>
      new Promise((resolve) => {
        answerFirst = () => resolve(late)
      }),
  })
  const first = list.loadNewest()
  stubPlatform({ im_messages })
  say(1)
  await list.loadNewest()
  answerFirst()
  await first
  expect(seqs()).toEqual([1, 2])
})

test('older messages load page by page, up to a limit', async () => {
  say(1000)
  await list.loadNewest()
  while (list.get().hasEarlier) await list.loadEarlier()
  expect(list.get()).toMatchObject({ messages: { length: 400 }, loadCapped: true })
  const asked = platform.calls.length
  expect(await list.loadEarlier()).toBe(false)
  expect(platform.calls).toHaveLength(asked)
})

test.each([
  { seq: 200, isFound: true, oldest: 151 },
  { seq: 151, isFound: true, oldest: 151 },
  { seq: 150, isFound: false, oldest: 2151 },
])('loading back to message $seq succeeds: $isFound', async ({ seq, isFound, oldest }) => {
  say(2200)
  await list.loadNewest()
  expect(await list.ensureSeqLoaded(seq)).toBe(isFound)
  expect(seqs()).toEqual(range(oldest, 2200))
})

test('only messages on screen are marked as read, with a retry after a failure', async () => {
  hidden.mockReturnValue(true)
  say(3)
  await list.loadNewest()
  hidden.mockReturnValue(false)
  openColabConversation.set('')
  await list.loadNewest()
  expect(platform.argsOf('im_read')).toEqual([])
  openColabConversation.set('g')
  stubPlatform({
    im_messages,
    im_read() {
      throw new Error('Out of order')
    },
  })
  await list.markNewestRead()
  platform = stubPlatform({ im_messages })
  await list.loadNewest()
  await list.loadNewest()
  expect(platform.argsOf('im_read')).toEqual([{ conv_id: 'g', seq: 3 }])
})

test('a reopened group, perhaps by another user, is loaded and marked as read again', async () => {
  say(3)
  await list.loadNewest()
  const late = list.loadNewest()
  list.open('g')
  await late
  expect(seqs()).toEqual([])
  await list.loadNewest()
  expect(platform.argsOf('im_read')).toHaveLength(2)
})

test('older messages that arrive after a change of the account stay out of the list', async () => {
  say(100)
  await list.loadNewest()
  const earlier = list.loadEarlier()
  list.open('g')
  expect(await earlier).toBe(false)
  expect(list.get().messages).toEqual([])
})

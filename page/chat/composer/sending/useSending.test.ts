import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { draftStorage } from '../../../core/drafts/draftStorage'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import { stopSpeechPlayback } from '../../voice/speechQueue'
import { changeAttachments, getAttachments, noAttachments } from '../attachments/attachmentStore'
import { getDraft, setDraft } from '../drafts'
import { useSending } from './useSending'

const chat = 'chat'
vi.mock('../../voice/speechQueue', { spy: true })

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  for (const each of [chat, 'new']) {
    chatQueueStore.update(each, (queue) => ({ ...queue, messages: [] }))
    setDraft(each, '')
    changeAttachments(each, () => noAttachments)
  }
})
afterEach(cleanup)

const loading = { id: '1', dataUrl: '', isLoading: true }

type Options = Parameters<typeof useSending>[0]

/** Returns the chat's send function. The session isn't loaded, so sent messages stay queued. */
function open(options: Partial<Options> = {}) {
  const given = { chat, onSent: () => {}, ...options }
  const { result } = renderHook(() => useSending(given))
  return async (how?: { whileDictating: boolean }) => result.current(how)
}
/** Creates no chat until the test calls `finish` with the id. */
function createOpening() {
  let finish = (_id?: string) => {}
  const opened = new Promise<string | undefined>((resolve) => {
    finish = resolve
  })
  return { openChat: () => opened, finish: (id?: string) => finish(id) }
}
const queued = (key = chat) =>
  chatQueueStore.getSnapshot(key).messages.map(({ content, images }) => ({ content, images }))

test('sending moves the text from the box to the queue', async () => {
  setDraft(chat, 'Hello')
  await open()()
  expect([getDraft(chat), queued()]).toEqual(['', [{ content: 'Hello', images: [] }]])
})

test.each([
  { opened: 'new', rest: '' },
  { opened: undefined, rest: 'Hello' },
])(
  'a first message leaves the box only if its chat was created: $opened',
  async ({ opened, rest }) => {
    setDraft(chat, 'Hello')
    await open({ openChat: async () => opened })()
    expect(getDraft(chat)).toBe(rest)
  },
)

test('a first message comes back if its chat fails after the next one was written', async () => {
  const { openChat, finish } = createOpening()
  setDraft(chat, 'Hello')
  const sending = open({ openChat })()
  setDraft(chat, 'And then?')
  finish()
  await sending
  expect(getDraft(chat)).toBe('Hello\nAnd then?')
})

test.each(['new', undefined])(
  'a first message is not stored as a draft while its chat is created: %s',
  async (opened) => {
    const stored = () => draftStorage.read(`draft.${chat}`)
    const { openChat, finish } = createOpening()
    setDraft(chat, 'Hello')
    const sending = open({ openChat })()
    setDraft(chat, 'Hello again')
    window.dispatchEvent(new Event('pagehide'))
    expect(stored()).toBe(' again')
    finish(opened)
    await sending
    expect(stored()).toBe(opened ? null : 'Hello again')
  },
)

test('what is added while the first message creates its chat moves to that chat', async () => {
  const { openChat, finish } = createOpening()
  setDraft(chat, 'Hello')
  const sending = open({ openChat })()
  setDraft(chat, 'Hello again')
  changeAttachments(chat, () => ({ images: [loading] }))
  expect(stopSpeechPlayback).toHaveBeenCalledOnce()
  finish('new')
  await sending
  // The reply may already be spoken by now.
  expect(stopSpeechPlayback).toHaveBeenCalledOnce()
  expect([getDraft(chat), getDraft('new')]).toEqual(['', ' again'])
  expect([getAttachments(chat).images, getAttachments('new').images]).toEqual([[], [loading]])
})

test.each([
  { pressed: 'nothing', draft: ' again', sent: [] },
  { pressed: 'Enter', draft: '', sent: ['again'] },
  { pressed: 'Enter and another key', draft: ' again!', sent: [] },
])(
  'what is added while the first message creates its chat moves to that chat, after $pressed',
  async ({ pressed, draft, sent }) => {
    const { openChat, finish } = createOpening()
    const send = open({ openChat })
    setDraft(chat, 'Hello')
    const sending = send()
    setDraft(chat, 'Hello again')
    if (pressed !== 'nothing') await send()
    if (pressed.includes('key')) setDraft(chat, 'Hello again!')
    finish('new')
    await sending
    expect([getDraft(chat), getDraft('new')]).toEqual(['', draft])
    expect(queued('new').map(({ content }) => content)).toEqual(sent)
  },
)

test.each([undefined, async () => 'new'])(
  'attachments that failed stay in the composer: %o',
  async (openChat) => {
    const failed = { ...loading, isLoading: false, error: 'Unreadable' }
    const ready = { ...loading, id: '2', isLoading: false, dataUrl: 'data:image/jpeg;base64,YQ==' }
    setDraft(chat, 'Look')
    changeAttachments(chat, () => ({ images: [failed, ready] }))
    await open({ openChat })()
    expect(getAttachments(openChat ? 'new' : chat).images).toEqual([failed])
  },
)

test('a message waits for the end of its dictation, which then sends it', async () => {
  setDraft(chat, 'Hello')
  const finishDictation = vi.fn()
  const send = open({ finishDictation })
  await send()
  expect([getDraft(chat), finishDictation.mock.calls.length]).toEqual(['Hello', 1])
  await send({ whileDictating: true })
  expect(getDraft(chat)).toBe('')
})

const load = (result: object) =>
  act(async () =>
    changeAttachments(chat, () => ({ images: [{ ...loading, isLoading: false, ...result }] })),
  )

test('sending waits until an image has loaded', async () => {
  changeAttachments(chat, () => ({ images: [loading] }))
  const send = open()
  await send()
  await send()
  expect(queued()).toEqual([])
  await load({ dataUrl: 'data:image/jpeg;base64,YQ==' })
  const images = [{ mimeType: 'image/jpeg', data: 'YQ==' }]
  expect(queued()).toEqual([{ content: '', images }])
  expect(getAttachments(chat).images).toEqual([])
})

test.each([
  { why: 'the image fails', write: 'Look', result: { error: 'Unreadable' } },
  {
    why: 'the user continues typing',
    write: 'Look at',
    result: { dataUrl: 'data:a/b;base64,YQ==' },
  },
])('a message that waits for its image is not sent if $why', async ({ write, result }) => {
  setDraft(chat, 'Look')
  changeAttachments(chat, () => ({ images: [loading] }))
  await open()()
  setDraft(chat, write)
  await load(result)
  expect(queued()).toEqual([])
  expect(getDraft(chat)).toBe(write)
})

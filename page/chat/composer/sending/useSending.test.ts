import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import { windowTexts } from '../../../core/windowTexts'
import { changeAttachments, getAttachments, noAttachments } from '../attachments/attachments'
import { getDraft, setDraft } from '../drafts'
import { useSending } from './useSending'

const chat = 'chat'
beforeEach(() => {
  localStorage.clear()
  chatQueueStore.update(chat, (queue) => ({ ...queue, messages: [] }))
  setDraft(chat, '')
  changeAttachments(chat, () => noAttachments)
})
afterEach(cleanup)

type Options = Parameters<typeof useSending>[0]

/** The chat's session isn't loaded, so that what is sent waits in its queue. */
function open(options: Partial<Options> = {}) {
  const given = { chat, isDictating: false, onSent: () => {}, ...options }
  const { result } = renderHook(() => useSending(given))
  return (how?: { whileDictating: boolean }) => act(async () => result.current(how))
}
const queued = () =>
  chatQueueStore.getSnapshot(chat).messages.map(({ content, images }) => ({ content, images }))

test('Enter empties the box, for the message is safe from then on', async () => {
  setDraft(chat, 'Hello')
  await open()()
  expect([getDraft(chat), queued()]).toEqual(['', [{ content: 'Hello', images: [] }]])
})

test.each([
  { opened: 'new', rest: '' },
  { opened: undefined, rest: 'Hello' },
])('a first message leaves the box with its chat: $opened', async ({ opened, rest }) => {
  setDraft(chat, 'Hello')
  await open({ openChat: async () => opened })()
  expect(getDraft(chat)).toBe(rest)
})

test.each(['new', undefined])(
  'a first message that waits for its chat is no stored draft: %s',
  async (opened) => {
    const stored = () => windowTexts.read(`draft.${chat}`)
    let finish = (_opened?: string) => {}
    const opening = new Promise<string | undefined>((resolve) => {
      finish = resolve
    })
    setDraft(chat, 'Hello')
    const sending = open({ openChat: () => opening })()
    setDraft(chat, 'Hello again')
    window.dispatchEvent(new Event('pagehide'))
    expect(stored()).toBe(' again')
    finish(opened)
    await sending
    expect(stored()).toBe(opened ? null : 'Hello again')
  },
)

test('what is written while the first message finds its session goes along', async () => {
  let finish = (_opened: string) => {}
  const opened = new Promise<string>((resolve) => {
    finish = resolve
  })
  setDraft(chat, 'Hello')
  const sending = open({ openChat: () => opened })()
  setDraft(chat, 'Hello again')
  finish('new')
  await sending
  expect([getDraft(chat), getDraft('new')]).toEqual(['', ' again'])
})

test('only the dictation itself sends while it goes on', async () => {
  setDraft(chat, 'Hello')
  const send = open({ isDictating: true })
  await send()
  expect(getDraft(chat)).toBe('Hello')
  await send({ whileDictating: true })
  expect(getDraft(chat)).toBe('')
})

const loading = { id: '1', dataUrl: '', isLoading: true }
const load = (result: object) =>
  act(async () =>
    changeAttachments(chat, () => ({ images: [{ ...loading, isLoading: false, ...result }] })),
  )

test('Enter waits for a picture that still loads', async () => {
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
  { why: 'the picture fails', write: 'Look', result: { error: 'Unreadable' } },
  { why: 'the user writes on', write: 'Look at', result: { dataUrl: 'data:a/b;base64,YQ==' } },
])('nothing goes out by itself when $why', async ({ write, result }) => {
  setDraft(chat, 'Look')
  changeAttachments(chat, () => ({ images: [loading] }))
  await open()()
  setDraft(chat, write)
  await load(result)
  expect(queued()).toEqual([])
  expect(getDraft(chat)).toBe(write)
})

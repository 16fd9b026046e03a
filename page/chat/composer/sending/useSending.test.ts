import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ChatSubmission, SubmitAnswer } from '../../../core/chat/chatSubmission'
import { changeAttachments, getAttachments, noAttachments } from '../attachments/attachments'
import { getDraft, setDraft } from '../drafts'
import { chatHistoryStore } from '../history/chatHistoryStore'
import { useSending } from './useSending'

const chat = 'chat'
beforeEach(() => {
  localStorage.clear()
  setDraft(chat, '')
  changeAttachments(chat, () => noAttachments)
})
afterEach(cleanup)

type Submit = (submission: ChatSubmission) => SubmitAnswer | Promise<SubmitAnswer>

function open(submit: Submit, situation = {}) {
  const queue = { add: vi.fn(), resume: vi.fn() }
  const { result } = renderHook(() =>
    useSending({
      chat,
      hasSession: true,
      isBusy: false,
      isReady: true,
      isDictating: false,
      submit,
      queue,
      onSent: () => {},
      ...situation,
    }),
  )
  return { send: () => act(async () => result.current()), queue }
}

test.each([
  { answer: true, rest: '' },
  { answer: undefined, rest: '' },
  { answer: false, rest: 'Hello' },
  { answer: Promise.resolve(undefined), rest: '' },
  { answer: Promise.resolve(false), rest: 'Hello' },
])('after the answer $answer the box holds "$rest"', async ({ answer, rest }) => {
  setDraft(chat, 'Hello')
  await open(() => answer).send()
  expect(getDraft(chat)).toBe(rest)
  expect(chatHistoryStore.getRecentMessages()).toEqual(rest ? [] : ['Hello'])
})

test('what is written while the first message finds its session stays', async () => {
  let finish = () => {}
  const created = new Promise<void>((resolve) => {
    finish = resolve
  })
  setDraft(chat, 'Hello')
  const { send } = open(() => created)
  await send()
  setDraft(chat, 'Hello again')
  await act(async () => finish())
  expect(getDraft(chat)).toBe('Hello again')
})

test('a message that comes while the session is being created stays in the box', async () => {
  const submit = vi.fn()
  setDraft(chat, 'Hello')
  const { send, queue } = open(submit, { hasSession: false, isBusy: true })
  await send()
  expect([submit.mock.calls, queue.add.mock.calls, getDraft(chat)]).toEqual([[], [], 'Hello'])
})

const loading = { id: '1', dataUrl: '', isLoading: true }
const load = (result: object) =>
  act(async () =>
    changeAttachments(chat, () => ({ images: [{ ...loading, isLoading: false, ...result }] })),
  )

test('Enter waits for a picture that still loads', async () => {
  const submit = vi.fn()
  changeAttachments(chat, () => ({ images: [loading] }))
  const { send } = open(submit)
  await send()
  await send()
  expect(submit).not.toHaveBeenCalled()
  await load({ dataUrl: 'data:image/jpeg;base64,YQ==' })
  const images = [{ mimeType: 'image/jpeg', data: 'YQ==' }]
  expect(submit.mock.calls).toEqual([[{ msg: '', images }]])
  expect(getAttachments(chat).images).toEqual([])
})

test.each([
  { why: 'the picture fails', write: 'Look', result: { error: 'Unreadable' } },
  { why: 'the user writes on', write: 'Look at', result: { dataUrl: 'data:a/b;base64,YQ==' } },
])('nothing goes out by itself when $why', async ({ write, result }) => {
  const submit = vi.fn()
  setDraft(chat, 'Look')
  changeAttachments(chat, () => ({ images: [loading] }))
  await open(submit).send()
  setDraft(chat, write)
  await load(result)
  expect(submit).not.toHaveBeenCalled()
  expect(getDraft(chat)).toBe(write)
})

import { act, cleanup, renderHook } from '@testing-library/react'
import { useState } from 'react'
import { afterEach, expect, test } from 'vitest'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { useMessageQueue } from './useMessageQueue'

afterEach(cleanup)

/** A chat whose agent works until the test says that it is free. */
function openChat({ takes = true, steers = false } = {}) {
  const sessionId = crypto.randomUUID()
  const sent: string[] = []
  const { result } = renderHook(() => {
    const [state, setState] = useState({ isBusy: true, isReady: true })
    const queue = useMessageQueue({
      ...state,
      sessionId,
      isAnswering: state.isBusy,
      submit({ msg }) {
        if (!takes) return false
        sent.push(msg)
        setState({ isBusy: true, isReady: true })
      },
      async steer({ msg }) {
        if (steers) sent.push(`into the turn: ${msg}`)
        return steers
      },
      stop() {
        sent.push('(stop)')
        setState({ isBusy: false, isReady: false })
      },
    })
    return { queue, setState }
  })
  const messages = () => result.current.queue.queue.messages
  const operate = (operation: (queue: ReturnType<typeof useMessageQueue>) => unknown) =>
    act(async () => void (await operation(result.current.queue)))
  return {
    sent,
    operate,
    say: (text: string, images: ChatSubmission['images'] = []) =>
      operate(({ add }) => add({ msg: text, images }, text)),
    idOf: (text: string) => messages().find(({ content }) => content === text)?.id ?? '',
    beFree: () => act(async () => result.current.setState({ isBusy: false, isReady: true })),
    waiting: () => messages().map(({ content }) => content),
    isPaused: () => result.current.queue.queue.paused,
  }
}

test('queued messages go out one by one, each when the agent is free', async () => {
  const chat = openChat()
  await chat.say('One')
  await chat.say('Two')
  expect(chat.sent).toEqual([])
  await chat.beFree()
  expect(chat.sent).toEqual(['One'])
  await chat.beFree()
  await chat.beFree()
  expect(chat.sent).toEqual(['One', 'Two'])
})

test('"stop" interrupts the agent and goes out alone', async () => {
  const chat = openChat()
  await chat.say('One')
  await chat.say('Stop')
  expect(chat.sent).toEqual(['(stop)'])
  await chat.beFree()
  await chat.beFree()
  expect(chat.sent).toEqual(['(stop)', 'Stop'])
  expect([chat.waiting(), chat.isPaused()]).toEqual([['One'], true])
})

test('a refused message stays, and the queue waits for the user', async () => {
  const chat = openChat({ takes: false })
  await chat.say('One')
  await chat.beFree()
  expect([chat.waiting(), chat.isPaused()]).toEqual([['One'], true])
  await chat.operate(({ sendNow }) => sendNow(chat.idOf('One')))
  expect(chat.waiting()).toEqual(['One'])
})

test.each([
  { steers: true, sent: ['into the turn: Two'] },
  { steers: false, sent: ['(stop)', 'Two'] },
])('a message is sent now, before the others: $sent', async ({ steers, sent }) => {
  const chat = openChat({ steers })
  await chat.say('One')
  await chat.say('Two')
  await chat.operate(({ sendNow }) => sendNow(chat.idOf('Two')))
  await chat.beFree()
  await chat.beFree()
  expect(chat.sent).toEqual(sent)
  expect([chat.waiting(), chat.isPaused()]).toEqual([['One'], true])
})

test('a message waits while it is edited, and goes out as it was changed', async () => {
  const chat = openChat()
  await chat.say('One')
  await chat.operate(({ startEdit }) => startEdit(chat.idOf('One')))
  await chat.beFree()
  expect(chat.sent).toEqual([])
  await chat.operate(({ endEdit }) => endEdit(chat.idOf('One'), 'Another'))
  expect(chat.sent).toEqual(['Another'])
})

test('a message edited to nothing leaves the queue, unless it has images', async () => {
  const chat = openChat()
  await chat.say('One')
  await chat.say('Picture', [{ data: 'x', mimeType: 'image/png' }])
  await chat.operate(({ endEdit }) => endEdit(chat.idOf('One'), ' '))
  await chat.operate(({ endEdit }) => endEdit(chat.idOf('Picture'), ''))
  expect(chat.waiting()).toEqual([''])
})

test('after a paused queue has been emptied the next message starts afresh', async () => {
  const chat = openChat()
  await chat.say('One')
  await chat.say('wait')
  await chat.beFree()
  await chat.operate(({ remove }) => remove(chat.idOf('One')))
  await chat.say('Two')
  expect(chat.isPaused()).toBe(false)
})

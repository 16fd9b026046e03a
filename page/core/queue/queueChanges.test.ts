import { expect, test } from 'vitest'
import {
  append,
  createQueuedMessage,
  endEdit,
  putBack,
  putFirst,
  remove,
  send,
} from './queueChanges'
import { type ChatQueueState, emptyQueue } from './queueState'

const queued = (msg: string, images: { data: string; mimeType: string }[] = []) => ({
  ...createQueuedMessage({ msg, images }),
  id: msg,
})
const sent = (msg: string) => ({ ...queued(msg), earlierCopies: 0 })
const fill = (...texts: string[]) =>
  texts.reduce((queue, text) => append(queued(text))(queue), emptyQueue)
const texts = ({ messages }: ChatQueueState) => messages.map(({ content }) => content)

test('a message edited to nothing leaves the queue, unless it has images', () => {
  const queue = append(queued('Picture', [{ data: 'x', mimeType: 'image/png' }]))(fill('One'))
  expect(texts(endEdit('Picture', '')(endEdit('One', ' ')(queue)))).toEqual([''])
})

test('after a message that went first the others wait, and an emptied queue starts afresh', () => {
  const queue = putFirst(queued('wait'), 'wait')(fill('One'))
  const rest = send(sent('wait'))(queue)
  expect([texts(rest), rest.paused]).toEqual([['One'], true])
  expect(append(queued('Two'))(remove('One')(rest)).paused).toBe(false)
})

test('a lost message goes before the others, and holds them up only when it was stopped', () => {
  const queue = send(sent('One'))(fill('One', 'Two'))
  expect(putBack(sent('One'))(queue)).toMatchObject({ sent: [], paused: false })
  const held = putBack({ ...sent('One'), isHeldBack: true })(queue)
  expect([texts(held), held.paused]).toEqual([['One', 'Two'], true])
})

import { expect, test } from 'vitest'
import {
  append,
  createQueuedMessage,
  discard,
  endEdit,
  leaveEdit,
  putFirst,
  remove,
  requeue,
  send,
  startEdit,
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

test('a message whose text was deleted leaves the queue, unless it has images', () => {
  const queue = append(queued('Picture', [{ data: 'x', mimeType: 'image/png' }]))(fill('One'))
  expect(texts(endEdit('Picture', '')(endEdit('One', ' ')(queue)))).toEqual([''])
})

test('a message sent out of turn leaves the queue paused until it is empty', () => {
  const queue = putFirst(queued('wait'), 'wait')(fill('One'))
  const rest = send(sent('wait'))(queue)
  expect([texts(rest), rest.paused]).toEqual([['One'], true])
  expect(append(queued('Two'))(remove('One')(rest)).paused).toBe(false)
})

test('a lost message returns to the head of the queue, and pauses it only if it was held back', () => {
  const queue = send(sent('One'))(fill('One', 'Two'))
  expect(requeue(sent('One'))(queue)).toMatchObject({ sent: [], paused: false })
  const held = requeue({ ...sent('One'), isHeldBack: true })(queue)
  expect([texts(held), held.paused]).toEqual([['One', 'Two'], true])
})

test('the queue goes on when its held-back message is discarded, but not after "stop"', () => {
  const held = requeue({ ...sent('One'), isHeldBack: true })(fill('Two'))
  expect(discard('One')(held)).toMatchObject({ messages: [{ id: 'Two' }], paused: false })
  expect(discard('One')({ ...held, interruption: 'stop' }).paused).toBe(true)
})

test('an unfinished edit is kept, and pauses the queue', () => {
  const queue = { ...startEdit('One')(fill('One', 'Two')), paused: true }
  // Clicking the next message closes the first editor.
  const moved = leaveEdit('One', 'One')(startEdit('Two')(queue))
  expect([moved.editedId, moved.paused]).toEqual(['Two', true])
  const left = leaveEdit('One', 'Only')(startEdit('One')(fill('One', 'Two')))
  expect([texts(left), left.paused, left.editedId]).toEqual([['Only', 'Two'], true, null])
  const emptied = leaveEdit('One', '')(startEdit('One')(fill('One', 'Two')))
  expect([texts(emptied), emptied.paused]).toEqual([['One', 'Two'], true])
})

test('a stopped message does not hold up the one that was chosen to go first', () => {
  const queue = putFirst(queued('Two'))(send(sent('One'))(fill('One', 'Two')))
  const stopped = requeue({ ...sent('One'), isHeldBack: true })(queue)
  expect([stopped.sendAfterStopId, stopped.paused]).toEqual(['Two', true])
})

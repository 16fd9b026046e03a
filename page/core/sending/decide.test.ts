/*
 * Checks `decide`, which takes a queue, a situation and an event and returns the changed queue,
 * with an act if something is to be done. The tests build queues from the same changes the queue
 * uses and pass the returned queue on to the next call, as if events followed each other. They
 * cover what is sent, what waits for the user, and how messages of unknown fate are settled by the
 * conversation.
 */
import { expect, test } from 'vitest'
import { ChatState, createUserMessage } from '../chat/chatMessage'
import {
  append,
  createQueuedMessage,
  holdBack,
  remove,
  requeue,
  send,
  startEdit,
} from '../queue/queueChanges'
import { type ChatQueueState, emptyQueue } from '../queue/queueState'
import { toSessionRecord } from '../session/sessionRecord'
import { type Act, decide, type SendingEvent } from './decide'
import type { Situation } from './situation'

/**
 * Nothing here keeps a message from being sent. Each case overrides just the fields it is about.
 */
const resting: Situation = {
  turn: 'idle',
  chatState: ChatState.Idle,
  isLoaded: true,
  isConnected: true,
  isSpoken: false,
  messages: [],
  session: toSessionRecord({ sessionId: 's', cwd: '/' }, {}),
}
const working: Partial<Situation> = { turn: 'working', chatState: ChatState.Streaming }

/**
 * The text doubles as the id, so that expectations can name messages by their text. `more` is
 * spread last and can replace the id, which two messages with equal text need.
 */
const write = (text: string, more = {}) => ({
  ...createQueuedMessage({ msg: text, images: [] }),
  id: text,
  ...more,
})
/**
 * Zero is a real count here: `mayHaveArrived` only asks whether `earlierCopies` is set. The cast
 * restores the field's type, which is lost because `more` is typed as an empty object.
 */
const sent = (text: string) =>
  write(text, { earlierCopies: 0 }) as ReturnType<typeof write> & {
    earlierCopies: number
  }
const queueOf = (...texts: string[]) =>
  texts.reduce((queue, text) => append(write(text))(queue), emptyQueue)
const written = (text: string): SendingEvent => ({
  type: 'written',
  message: write(text),
  typed: text,
})
/**
 * Shortens an act to its type and message id, such as "start A", or to its type alone, such as
 * "stop". No act stays undefined.
 */
const describe = (act?: Act) =>
  act && ('message' in act ? `${act.type} ${act.message.id}` : act.type)
const shown = (...texts: string[]) => ({
  messages: texts.map((text) => createUserMessage(text, [])),
})

const paused = (queue: ChatQueueState): ChatQueueState => ({ ...queue, paused: true })
/**
 * A message held back when its turn was stopped; putting it back into the queue leaves the queue
 * paused.
 */
const stopped = requeue(write('Delete', { isHeldBack: true }))(emptyQueue)
const rested: SendingEvent = { type: 'rested' }

// A row without a last entry expects no act at all.
test.each<[string, ChatQueueState, Partial<Situation>, SendingEvent, act?: string]>([
  ['the next message is sent when the agent is free', queueOf('A', 'B'), {}, rested, 'start A'],
  ['nothing is sent from a paused queue', paused(queueOf('A')), {}, rested],
  ['nothing is sent while a message is edited', startEdit('B')(queueOf('A', 'B')), {}, rested],
  ['nothing is sent during a voice conversation', queueOf('A'), { isSpoken: true }, rested],
  [
    'nothing is sent before a cut-off turn is resumed',
    queueOf('A'),
    { cutOff: 'resuming' },
    rested,
  ],
  ['nothing is sent after a failed turn', queueOf('A'), { failure: 'Invalid key' }, rested],
  [
    'the user can write after a failed turn',
    queueOf('A'),
    { failure: 'Invalid key' },
    written('B'),
    'start B',
  ],
  [
    'a message chosen to go first is sent even from a paused queue',
    { ...paused(queueOf('A', 'B')), sendAfterStopId: 'B' },
    { cutOff: 'exhausted' },
    rested,
    'start B',
  ],
  [
    'a message sent now goes into the running turn',
    queueOf('A'),
    working,
    { type: 'sendNow', id: 'A' },
    'steer A',
  ],
  [
    'a refused steer stops the turn',
    queueOf('A'),
    working,
    { type: 'steerRefused', id: 'A' },
    'stop',
  ],
  [
    'a refused steer stays queued if the user has stopped the turn',
    queueOf('A'),
    { turn: 'stopping' },
    { type: 'steerRefused', id: 'A' },
  ],
  [
    'a message that is being sent is not sent twice',
    { ...queueOf('A'), inFlightIds: new Set(['A']) },
    working,
    { type: 'sendNow', id: 'A' },
  ],
])('%s', (_what, queue, situation, event, act) => {
  expect(describe(decide(queue, { ...resting, ...situation }, event).act)).toBe(act)
})

test('a held-back message waits for the user, while new ones are sent', () => {
  // The new message starts although the queue stays paused for the held-back one, which goes out
  // only when the user picks it.
  const { queue, act } = decide(stopped, resting, written('Show'))
  expect([describe(act), queue.paused]).toEqual(['start Show', true])
  const { act: later } = decide(stopped, resting, { type: 'sendNow', id: 'Delete' })
  expect(describe(later)).toBe('start Delete')
})

test('a message written while the agent works goes out before those held back', () => {
  const both = requeue(write('Clean', { isHeldBack: true }))(stopped)
  // Tells what would go out next once the agent rests, without changing the queue it is given.
  const next = (queue: ChatQueueState) => describe(decide(queue, resting, rested).act)
  const { queue } = decide(both, { ...resting, ...working }, written('Show'))
  // With only held-back messages nothing goes out. "Show" does, and once it is removed the two
  // others wait again.
  expect([next(both), next(queue), next(remove('Show')(queue))]).toEqual([
    undefined,
    'start Show',
    undefined,
  ])
})

test('a message missing from the reloaded conversation is sent again, unless it was held back', () => {
  // "A" is on its way and the conversation had no copy of it before, so a reloaded conversation
  // that shows just "B" proves it lost.
  const onItsWay = send(sent('A'))(emptyQueue)
  const read = (queue: ChatQueueState, text: string) => {
    const event = { type: 'changed', isReloaded: true } as const
    const { messages, paused: isPaused } = decide(
      queue,
      { ...resting, ...shown(text) },
      event,
    ).queue
    return [messages.map(({ id }) => id), isPaused]
  }
  expect(read(onItsWay, 'A')).toEqual([[], false])
  expect(read(onItsWay, 'B')).toEqual([['A'], false])
  // A held-back message returns to the queue too, but pauses it, so the user decides whether it is
  // sent again.
  expect(read(holdBack(onItsWay), 'B')).toEqual([['A'], true])
})

test('messages that a closed window failed to send go out first, in their order', () => {
  const steer = (text: string) => send({ ...sent(text), isSteer: true })
  // "A" and "B" were sent as steers while "C" was still queued. Lost messages are put at the head
  // one by one from the last to the first: "B" gives B, C, then "A" gives A, B, C.
  const left = steer('B')(steer('A')(queueOf('C')))
  const { queue, act } = decide(left, resting, rested)
  expect([queue.messages.map(({ id }) => id), describe(act)]).toEqual([['A', 'B', 'C'], 'start A'])
  // Unlike a steer, a prompt missing from the conversation may still have arrived, so the
  // conversation is loaded before anything goes out.
  const prompt = send(sent('A'))(queueOf('B'))
  expect(describe(decide(prompt, resting, rested).act)).toBe('reload')
})

test('/clear is sent once, though the conversation never shows it', () => {
  const cleared = send(sent('/clear'))(emptyQueue)
  const look = (isReloaded: boolean) => decide(cleared, resting, { type: 'changed', isReloaded })
  // Until the conversation is reloaded the command stays among the sent messages. Afterwards it is
  // in neither list, so it isn't sent again.
  expect([look(false).act, look(false).queue.sent.length]).toEqual([undefined, 1])
  expect(look(true).queue).toMatchObject({ messages: [], sent: [] })
})

test('of two equal messages that a crashed window has left, the one that arrived is dropped', () => {
  // One "Go on" is already shown, so the first new message notes 1 copy before it, and the second
  // notes 2, counting the first one in the queue.
  const busy = { ...resting, ...working, ...shown('Go on') }
  const first = decide(emptyQueue, busy, written('Go on')).queue
  const both = decide(first, busy, { type: 'written', message: write('Go on', { id: '2' }) }).queue
  // The next window takes the messages over in this form.
  const left = both.messages.map((one) => ({ ...one, earlierCopies: one.copiesWhenQueued }))
  // Two copies are shown now. That is one more than the first message had before it, so it has
  // arrived, but no more than the second had, so that one stays.
  const next = { ...resting, ...shown('Go on', 'Go on') }
  const { queue } = decide({ ...both, messages: left }, next, rested)
  expect(queue.messages.map(({ id }) => id)).toEqual(['2'])
})

test('the conversation is loaded before a message goes out that may have arrived', () => {
  // Queued, yet with `earlierCopies` set, as for a message that may have been sent before.
  const taken = { ...sent('A'), isSteer: true }
  const events: SendingEvent[] = [rested, { type: 'sendNow', id: 'A' }]
  for (const event of events) {
    const { queue, act } = decide(append(taken)(emptyQueue), resting, event)
    expect(describe(act)).toBe('reload')
    // Continues from the queue that asked for the reload. If the loaded conversation is empty, the
    // message counts as unsent and starts; if it shows "A", the message is dropped and nothing is
    // left to send.
    const sendsAfter = (texts: string[]) => {
      const now = { ...resting, ...shown(...texts) }
      const loaded = decide(queue, now, { type: 'changed', isReloaded: true })
      return describe(decide(loaded.queue, now, rested).act)
    }
    expect([sendsAfter([]), sendsAfter(['A'])]).toEqual(['start A', undefined])
  }
})

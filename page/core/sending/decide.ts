import type { ChatMessage } from '../chat/messages'
import {
  append,
  type Change,
  forgetSent,
  putFirst,
  remove,
  requeue,
  resume,
} from '../queue/queueChanges'
import type { ChatQueueState, QueuedMessage } from '../queue/queueState'
import { countCopies, hasArrived } from '../queue/sentMessages'
import { substituteRecipeParams } from '../recipes/substituteRecipeParams'
import type { SessionRecord } from '../session/sessionRecord'
import { chooseStep } from './chooseStep'
import { detectInterruption } from './detectInterruption'
import { findFate } from './findFate'
import { findObstacle } from './findObstacle'
import { isFree, type Situation } from './situation'

// What becomes of a message is decided here, whatever happens around it. These are its states, with
// the changes of `queueChanges.ts` that lead from one to the next:
//
//   written ──append, putFirst──▶ queued ──send──▶ sent ──forgetSent──▶ arrived
//                                   ▲               │
//                                   │               ├──holdBack──▶ held back ──forgetSent──▶ arrived
//                                   │               ▼                  │
//                                   └──requeue──── lost ◀──────────────┘
//
// Sent messages stand in the conversation already. One is lost when it was stopped before it went out,
// or when the conversation comes from the backend without it. If it was held back as well, it waits
// until its writer sends it again. What a closed window has left in the storage, the next one that
// opens the chat takes over by `adopt`.

export type SendingEvent =
  /** Somebody has written a message. `typed` are the user's own words of it. */
  | { type: 'written'; message: QueuedMessage; typed?: string }
  /** The user wants a queued message to go out before the others. */
  | { type: 'sendNow'; id: string }
  /** The running turn hasn't taken that message. */
  | { type: 'steerRefused'; id: string }
  /** The conversation has changed; `isReloaded` when it has just come from the backend. */
  | { type: 'changed'; isReloaded: boolean }
  /** The agent may have become free. */
  | { type: 'rested' }

export type Act =
  /** Begins a turn with the message. `prompt` is what the prompt history keeps of it. */
  | { type: 'start'; message: QueuedMessage; prompt?: string }
  /** Sends the message into the running turn. */
  | { type: 'steer'; message: QueuedMessage }
  /** Ends the running turn. */
  | { type: 'stop' }
  /** Loads the conversation from the backend. */
  | { type: 'reload' }

interface Decision {
  queue: ChatQueueState
  act?: Act
}

/** What an event makes of a chat's queue, and what is to be done. */
export function decide(queue: ChatQueueState, situation: Situation, event: SendingEvent): Decision {
  switch (event.type) {
    case 'written':
      return takeWritten(queue, situation, event)
    case 'sendNow':
    case 'steerRefused':
      return sendFirst(queue, situation, event)
    case 'changed':
      return settle(queue, situation, event.isReloaded)
    case 'rested':
      return sendNext(queue, situation)
  }
}

function takeWritten(
  queue: ChatQueueState,
  situation: Situation,
  { message, typed }: Extract<SendingEvent, { type: 'written' }>,
): Decision {
  const isTyped = typed !== undefined
  const text = typed ?? message.content
  const word = detectInterruption(text)?.matchedText ?? null
  const origin = isTyped ? 'typed' : 'given'
  const isReachable = situation.isConnected && !situation.isSpoken
  const step = chooseStep({ origin, text, turn: situation.turn, isReachable })
  // Whoever goes on in a chat wants the rest of it to go on too.
  if (step === 'send') {
    const prompt = isTyped ? (text.trim() ? text : message.content) : undefined
    const act = { type: 'start', message, prompt } as const
    return { queue: isTyped && !word ? resume(queue) : queue, act }
  }
  return step === 'interrupt'
    ? { queue: noteCopies(putFirst(message, word)(queue), situation), act: { type: 'stop' } }
    : { queue: noteCopies(append(message)(queue), situation) }
}

/** Notes how many equal messages the agent will have got before each one that waits. */
function noteCopies(queue: ChatQueueState, { turn, messages }: Situation): ChatQueueState {
  // Until the conversation is loaded, or read again after another window's turn, nobody knows.
  const isKnown = turn !== 'loading' && turn !== 'elsewhere'
  const isNew = (message: QueuedMessage) => message.copiesWhenQueued === undefined
  if (!isKnown || !queue.messages.some(isNew)) return queue
  const noted = queue.messages.map((message, index) => {
    const isEqual = ({ content }: QueuedMessage) => content.trim() === message.content.trim()
    const copiesAhead = queue.messages.slice(0, index).filter(isEqual).length
    const copiesWhenQueued = countCopies(messages, message) + copiesAhead
    return isNew(message) ? { ...message, copiesWhenQueued } : message
  })
  return { ...queue, messages: noted }
}

const start = (message: QueuedMessage): Act => ({
  type: 'start',
  message,
  prompt: message.content,
})

/** For a message that goes out before the others: into the running turn, or else in place of it. */
function sendFirst(
  queue: ChatQueueState,
  { turn, isConnected, isSpoken }: Situation,
  { type, id }: Extract<SendingEvent, { id: string }>,
): Decision {
  const message = queue.messages.find((one) => one.id === id)
  if (!message || queue.inFlightIds.has(id)) return { queue }
  const isReachable = isConnected && !isSpoken
  const step = chooseStep({ origin: 'now', text: message.content, turn, isReachable })
  if (step === 'send') return { queue, act: start(message) }
  if (type === 'sendNow' && step === 'steer') return { queue, act: { type: 'steer', message } }
  // The user has stopped the turn meanwhile, which may have taken the message all the same.
  if (type === 'steerRefused' && turn === 'stopping') return { queue }
  return { queue: putFirst(message)(queue), act: step === 'wait' ? undefined : { type: 'stop' } }
}

/** Compares what has gone out with what the conversation holds. */
function settle(queue: ChatQueueState, situation: Situation, isReloaded: boolean): Decision {
  const { messages } = situation
  const isIdle = isFree(situation)
  const changes: Change[] = []
  let isUnclear = false
  for (const message of queue.sent) {
    const fate = findFate(message, { messages, isReloaded, isIdle })
    if (fate === 'arrived') changes.push(forgetSent(({ id }) => id === message.id))
    if (fate === 'lost') changes.push(requeue(message))
    isUnclear ||= fate === 'unclear'
  }
  const settled = changes.reduce((before, change) => change(before), queue)
  return {
    queue: noteCopies(dropArrived(settled, messages), situation),
    act: isUnclear && isIdle ? { type: 'reload' } : undefined,
  }
}

const dropArrived = (queue: ChatQueueState, conversation: readonly ChatMessage[]) =>
  queue.messages
    .filter((message) => !queue.inFlightIds.has(message.id) && hasArrived(conversation, message))
    .reduce((rest, { id }) => remove(id)(rest), queue)

/** The message that a queue sends by itself when the agent is free. */
function findNext(queue: ChatQueueState): QueuedMessage | undefined {
  const { messages, paused, sendAfterStopId, inFlightIds, editedId } = queue
  if (inFlightIds.size > 0) return undefined
  const awaited = messages.find(({ id }) => id === sendAfterStopId && id !== editedId)
  // It rests while the user corrects a message.
  return awaited ?? (paused || editedId !== null ? undefined : messages[0])
}

function sendNext(before: ChatQueueState, situation: Situation): Decision {
  const queue = isFree(situation) ? dropArrived(before, situation.messages) : before
  const next = findNext(queue)
  if (!next || !situation.session) return { queue }
  // The user has asked for that one.
  const isAwaited = next.id === queue.sendAfterStopId
  if (isAwaited ? !isFree(situation) : findObstacle('queue', situation)) return { queue }
  const message = fillIn(next, situation.session)
  return { queue, act: message && start(message) }
}

/** A recipe can't run before its values are known. Schedules bring theirs along. */
const lacksParameters = ({ session_type, recipe, user_recipe_values }: SessionRecord) =>
  session_type !== 'scheduled' && !!recipe?.parameters?.length && !user_recipe_values

/** What a chat is opened with may be a recipe's prompt. None while that can't run. */
function fillIn(message: QueuedMessage, session: SessionRecord): QueuedMessage | undefined {
  if (!message.isOpening) return message
  if (lacksParameters(session)) return undefined
  const values = session.recipe?.prompt ? session.user_recipe_values : undefined
  return values ? { ...message, content: substituteRecipeParams(message.content, values) } : message
}

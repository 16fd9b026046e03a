import type { ChatMessage } from '../chat/chatMessage'
import {
  append,
  type Change,
  forgetSent,
  putFirst,
  remove,
  requeue,
  resume,
  unsent,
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

// Decides what happens to each message. These are a message's states, with the functions of
// `queueChanges.ts` that lead from one to the next:
//
//   written ──append, putFirst──▶ queued ──send──▶ sent ──forgetSent──▶ arrived
//                                   ▲               │
//                                   │               ├──holdBack──▶ held back ──forgetSent──▶ arrived
//                                   │               ▼                  │
//                                   └──requeue──── lost ◀──────────────┘
//
// A sent message is already shown in the conversation. It is lost if it was stopped before it
// reached the agent, or if the conversation comes back from the backend without it. A lost message
// is queued again, and if it was held back, only the user can send it. When a window closes, its
// queue stays in the storage, and the next window that opens the chat takes it over with `adopt`.

export type SendingEvent =
  /** There is a new message. `typed` is the user's text, unset if the user didn't write it. */
  | { type: 'written'; message: QueuedMessage; typed?: string }
  /** The user wants to send a queued message before the others. */
  | { type: 'sendNow'; id: string }
  /** The running turn didn't accept the message. */
  | { type: 'steerRefused'; id: string }
  /** The conversation has changed. `isReloaded`: it was just loaded from the backend. */
  | { type: 'changed'; isReloaded: boolean }
  /** The agent may have become free. */
  | { type: 'rested' }

export type Act =
  /** Starts a turn with the message. `prompt` is the text for the prompt history. */
  | { type: 'start'; message: QueuedMessage; prompt?: string }
  /** Sends the message into the running turn. */
  | { type: 'steer'; message: QueuedMessage }
  /** Stops the running turn. */
  | { type: 'stop' }
  /** Loads the conversation from the backend. */
  | { type: 'reload' }

interface Decision {
  queue: ChatQueueState
  act?: Act
}

/** Returns a chat's queue after an event, and the action to perform. */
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
  // A typed message also resumes a paused queue, unless it says "stop" or the like.
  if (step === 'send') {
    const prompt = isTyped ? (text.trim() ? text : message.content) : undefined
    const act = { type: 'start', message, prompt } as const
    return { queue: isTyped && !word ? resume(queue) : queue, act }
  }
  return step === 'interrupt'
    ? { queue: noteCopies(putFirst(message, word)(queue), situation), act: { type: 'stop' } }
    : { queue: noteCopies(append(message)(queue), situation) }
}

/** Sets `copiesWhenQueued` of new messages, counting equal ones shown or queued before them. */
function noteCopies(queue: ChatQueueState, { turn, messages }: Situation): ChatQueueState {
  // The number is unknown until the conversation is loaded, also after another window's turn.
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

/** Sends a queued message before the others: into the running turn, or else after stopping it. */
function sendFirst(
  queue: ChatQueueState,
  { turn, isConnected, isSpoken }: Situation,
  { type, id }: Extract<SendingEvent, { id: string }>,
): Decision {
  const message = queue.messages.find((one) => one.id === id)
  if (!message || queue.inFlightIds.has(id)) return { queue }
  const isReachable = isConnected && !isSpoken
  const step = chooseStep({ origin: 'now', text: message.content, turn, isReachable })
  if (step === 'send')
    return mayHaveArrived(message)
      ? { queue: putFirst(message)(queue), act: { type: 'reload' } }
      : { queue, act: start(message) }
  if (type === 'sendNow' && step === 'steer') return { queue, act: { type: 'steer', message } }
  // The user has stopped the turn meanwhile. It may still have accepted the message.
  if (type === 'steerRefused' && turn === 'stopping') return { queue }
  return { queue: putFirst(message)(queue), act: step === 'wait' ? undefined : { type: 'stop' } }
}

/** Finds out from the conversation which sent messages have arrived and which are lost. */
function settle(queue: ChatQueueState, situation: Situation, isReloaded: boolean): Decision {
  const { messages } = situation
  const isIdle = isFree(situation)
  const changes: Change[] = []
  let isUnclear = false
  // Each lost message is put at the head of the queue, so going backwards keeps their order.
  for (const message of queue.sent.toReversed()) {
    const fate = findFate(message, { messages, isReloaded, isIdle })
    if (fate === 'arrived') changes.push(forgetSent(({ id }) => id === message.id))
    // A steer certainly wasn't read by a turn that ended by itself. A stopped one may have read it.
    const isKnown = message.isSteer && !message.isHeldBack
    if (fate === 'lost') changes.push(requeue(isKnown ? { ...message, ...unsent } : message))
    isUnclear ||= fate === 'unclear'
  }
  const settled = changes.reduce((before, change) => change(before), queue)
  const left = dropArrived(settled, messages)
  return {
    queue: noteCopies(isReloaded && isIdle ? confirmAllUnsent(left) : left, situation),
    act: isUnclear && isIdle ? { type: 'reload' } : undefined,
  }
}

const dropArrived = (queue: ChatQueueState, conversation: readonly ChatMessage[]) =>
  queue.messages
    .filter((message) => !queue.inFlightIds.has(message.id) && hasArrived(conversation, message))
    .reduce((rest, { id }) => remove(id)(rest), queue)

/** Before such a message is sent, the conversation is loaded to see whether it has it already. */
const mayHaveArrived = ({ earlierCopies }: QueuedMessage) => earlierCopies !== undefined

/** An idle agent has no messages besides those in the conversation that was just loaded from it. */
function confirmAllUnsent(queue: ChatQueueState): ChatQueueState {
  const isUnclear = (message: QueuedMessage) =>
    mayHaveArrived(message) && !queue.inFlightIds.has(message.id)
  if (!queue.messages.some(isUnclear)) return queue
  const messages = queue.messages.map((one) => (isUnclear(one) ? { ...one, ...unsent } : one))
  return { ...queue, messages }
}

/** Returns the message to send when the agent is free. */
function findNext(queue: ChatQueueState): QueuedMessage | undefined {
  const { messages, paused, sendAfterStopId, inFlightIds, editedId } = queue
  if (inFlightIds.size > 0) return undefined
  const awaited = messages.find(({ id }) => id === sendAfterStopId && id !== editedId)
  // The queue waits while the user edits a message.
  return awaited ?? (paused || editedId !== null ? undefined : messages[0])
}

function sendNext(before: ChatQueueState, situation: Situation): Decision {
  // Messages that a closed window had sent may be lost, and then come before the others.
  const { queue, act }: Decision = isFree(situation)
    ? settle(before, situation, false)
    : { queue: before }
  if (act) return { queue, act }
  const next = findNext(queue)
  if (!next || !situation.session) return { queue }
  // The user asked for this message, so only a busy or unreachable agent can delay it.
  const isAwaited = next.id === queue.sendAfterStopId
  if (isAwaited ? !isFree(situation) : findObstacle('queue', situation)) return { queue }
  if (mayHaveArrived(next)) return { queue, act: { type: 'reload' } }
  const message = fillIn(next, situation.session)
  return { queue, act: message && start(message) }
}

/** Whether the user must still fill in the recipe's parameters. Schedules have their own values. */
const lacksParameters = ({ session_type, recipe, user_recipe_values }: SessionRecord) =>
  session_type !== 'scheduled' && !!recipe?.parameters?.length && !user_recipe_values

/** Inserts parameter values into a recipe's prompt. Returns undefined while they are missing. */
function fillIn(message: QueuedMessage, session: SessionRecord): QueuedMessage | undefined {
  if (!message.isOpening) return message
  if (lacksParameters(session)) return undefined
  const values = session.recipe?.prompt ? session.user_recipe_values : undefined
  return values ? { ...message, content: substituteRecipeParams(message.content, values) } : message
}

import { append, putFirst, resume } from '../queue/queueChanges'
import type { ChatQueueState, QueuedMessage } from '../queue/queueState'
import { substituteRecipeParams } from '../recipes/substituteRecipeParams'
import type { SessionRecord } from '../session/sessionRecord'
import { chooseStep } from './chooseStep'
import { confirmArrivals, mayHaveArrived, noteCopies } from './confirmArrivals'
import { detectInterruption } from './detectInterruption'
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
// queue stays in the storage, and the next window that opens the chat takes it over (`adopt` in
// `chatQueueStore.ts`). After a new start of the application, all messages in it are held back
// (`holdBackAll`).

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

function settle(before: ChatQueueState, situation: Situation, isReloaded: boolean): Decision {
  const { queue, needsReload } = confirmArrivals(before, situation, isReloaded)
  return { queue, act: needsReload ? { type: 'reload' } : undefined }
}

/** Returns the message to send when the agent is free. */
export function findNext(queue: ChatQueueState): QueuedMessage | undefined {
  const { messages, paused, sendAfterStopId, inFlightIds, editedId } = queue
  if (inFlightIds.size > 0) return undefined
  const awaited = messages.find(({ id }) => id === sendAfterStopId && id !== editedId)
  // The queue waits while the user edits a message.
  if (awaited || paused || editedId !== null) return awaited
  return messages.find(({ isHeldBack }) => !isHeldBack)
}

function sendNext(before: ChatQueueState, situation: Situation): Decision {
  // Messages that a closed window had sent may be lost, and then come before the others.
  const { queue, act }: Decision = isFree(situation)
    ? settle(before, situation, false)
    : { queue: noteCopies(before, situation) }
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

import { isAcpReconnecting, subscribeAcpReconnecting } from '../acp/connection'
import { windowBackend } from '../acp/windowBackend'
import { ChatState } from '../chat/messages'
import type { SessionSnapshot } from '../chat/snapshot'
import { spokenSession } from '../chat/spokenSession'
import { chatStore, chatStoreGlobal, chatStoreReader } from '../chat/store'
import { subscribeWaitsForNetwork } from '../network/modelPlaces'
import { substituteRecipeParams } from '../recipes/substituteRecipeParams'
import { restoreSession } from '../session/loadSession'
import type { SessionRecord } from '../session/sessionRecord'
import { chatQueueStore } from './chatQueueStore'
import { forgetSent, putBack, remove } from './queueChanges'
import type { ChatQueueState, QueuedMessage } from './queueState'
import { readSituation, sendQueued } from './sendMessage'
import { findFate, hasArrived } from './sentMessages'

/** The message that a queue sends by itself when the agent is free. */
export function findNext(queue: ChatQueueState): QueuedMessage | undefined {
  const { messages, paused, sendAfterStopId, inFlightIds, editedId } = queue
  if (inFlightIds.size > 0) return undefined
  const awaited = messages.find(({ id }) => id === sendAfterStopId)
  const next = awaited ?? (paused ? undefined : messages[0])
  return next?.id === editedId ? undefined : next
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

const isFree = (sessionId: string) => {
  const { turn, isReachable } = readSituation(sessionId)
  return turn === 'idle' && isReachable
}

/** Compares what has gone out with what the conversation holds. */
function settle(sessionId: string, { messages }: SessionSnapshot, isReloaded: boolean) {
  const { messages: queued, sent, inFlightIds } = chatQueueStore.getSnapshot(sessionId)
  const isIdle = isFree(sessionId)
  for (const message of sent) {
    const fate = findFate(message, { messages, isReloaded, isIdle })
    const forget = forgetSent(({ id }) => id === message.id)
    if (fate === 'arrived') chatQueueStore.update(sessionId, forget)
    if (fate === 'lost') chatQueueStore.update(sessionId, putBack(message))
    if (fate === 'unclear' && isIdle) void restoreSession(sessionId)
  }
  for (const message of queued)
    if (!inFlightIds.has(message.id) && hasArrived(messages, message))
      chatQueueStore.update(sessionId, remove(message.id))
}

function sendNext(sessionId: string) {
  const next = findNext(chatQueueStore.getSnapshot(sessionId))
  const session = chatStoreReader.getSnapshot(sessionId)?.session
  const message = next && session && isFree(sessionId) && fillIn(next, session)
  if (message) sendQueued(sessionId, message)
}

/** Nothing more can be sent here. The chat's next window does it; until then the user should know. */
function markUnsent() {
  for (const sessionId of chatStoreGlobal.listSessionIds())
    if (chatQueueStore.getSnapshot(sessionId).sent.length > 0)
      chatStore.setSubmitError(sessionId, 'Connection lost')
}

/**
 * Sends what waits in this window's queues as soon as each chat's agent is free, on screen or not,
 * and sees to it that nothing gets lost which has gone out. Returns the function that ends it.
 */
export function workOffQueues(): () => void {
  const opened = new Set<string>()
  const reloading = new Set<string>()
  const due = new Set<string>()

  /** Once everybody has heard how the last turn ended. */
  function sendSoon(sessionId: string) {
    if (due.size === 0)
      queueMicrotask(() => {
        const sessionIds = [...due]
        due.clear()
        sessionIds.forEach(sendNext)
      })
    due.add(sessionId)
  }

  function follow(sessionId: string, snapshot: SessionSnapshot) {
    if (!opened.has(sessionId)) void chatQueueStore.open(sessionId)
    opened.add(sessionId)
    if (snapshot.chatState === ChatState.LoadingConversation) reloading.add(sessionId)
    else if (!isAcpReconnecting() && !snapshot.sessionLoadError) {
      settle(sessionId, snapshot, reloading.delete(sessionId))
      sendSoon(sessionId)
    }
  }

  const sendAll = () => chatStoreGlobal.listSessionIds().forEach(sendSoon)
  const stops = [
    chatStoreGlobal.subscribeAll(follow),
    chatQueueStore.subscribe((key) => key && sendSoon(key)),
    subscribeAcpReconnecting(sendAll),
    subscribeWaitsForNetwork(sendAll),
    spokenSession.subscribe(sendAll),
    windowBackend.subscribe(markUnsent),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}

import { AppEvents, dispatchAppEvent } from '../appEvents'
import {
  type ChatMessage,
  ChatState,
  createUserMessage,
  getPendingToolConfirmationIds,
  type ImageAttachment,
} from '../chat/chatMessage'
import { chatStore, chatStoreReader, type SessionSnapshot } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { chatQueueStore } from '../queue/chatQueueStore'
import { append, createQueuedMessage, forgetSent, forgetSentId } from '../queue/queueChanges'
import { hasArrived, recordSent, returnToQueue } from '../queue/sentMessages'
import { cancelSessionRequests } from './cancelSessionRequests'
import { getCurrent, type PromptCallbacks } from './promptCallbacks'
import { cancelPrompt } from './promptRequests'
import { forkSession, truncateConversation } from './sessionOperations'
import { submitMessage } from './submitMessage'
import { claimTurn } from './turnClaims'
import { canCutAt } from './wholeSeconds'

/** Cancels a turn that waits for the user to approve a tool, and waits for its end. */
async function cancelWaitingTurn(sessionId: string, attemptId: string): Promise<void> {
  if (!chatStore.startPromptCancellation(sessionId, attemptId))
    throw new Error('Cannot update message while prompt is active')
  const ended = chatStore.waitForPromptCancellation(sessionId, attemptId)
  try {
    await cancelPrompt(sessionId)
  } catch (cause) {
    chatStore.restorePromptCancellation(sessionId, attemptId)
    throw new Error('Cannot update message because the active prompt could not be cancelled', {
      cause,
    })
  }
  cancelSessionRequests(sessionId)
  // Keeps the queue from sending its next message until the edit has begun.
  chatStore.setChatState(sessionId, ChatState.Thinking)
  await ended
}

/** Whether messages can be edited: only while the agent is idle or waits for an approval. */
export function allowsRewriting(snapshot: SessionSnapshot): boolean {
  const status = getTurnStatus(snapshot)
  if (status !== 'waiting') return status === 'idle'
  const { activePromptAttemptId, messages } = snapshot
  return activePromptAttemptId !== null && getPendingToolConfirmationIds(messages).size > 0
}

/**
 * Takes over what a closed window has left of the chat, and drops the messages that the agent has.
 * Without them in the conversation they would count as lost, and be sent again.
 */
async function confirmLeftMessages(
  sessionId: string,
  conversation: readonly ChatMessage[],
  edited: ChatMessage,
) {
  await chatQueueStore.adopt(sessionId, sessionId, (queue) => queue)
  chatQueueStore.update(
    sessionId,
    forgetSent((message) => message.id !== edited.id && hasArrived(conversation, message)),
  )
}

/** Returns all messages if there is none with this id. */
function messagesBefore(messages: readonly ChatMessage[], messageId: string) {
  const position = messages.findIndex(({ id }) => id === messageId)
  return position < 0 ? messages : messages.slice(0, position)
}

/** Replaces a user message and everything after it, here or in a fork, and sends the new text. */
export async function updateMessage(
  sessionId: string,
  messageId: string,
  text: string,
  mode: 'fork' | 'edit',
  images: readonly ImageAttachment[],
  callbacks: PromptCallbacks,
): Promise<void> {
  if (chatStoreReader.getSnapshot(sessionId)?.pendingCancelPromptAttemptId)
    throw new Error('Cannot submit while prompt cancellation is pending')
  const snapshot = getCurrent(sessionId, callbacks)
  const edited = snapshot?.messages.find(({ id }) => id === messageId)
  if (!snapshot || !edited)
    throw new Error(`Message with id ${messageId} not found in current messages`)
  if (!canCutAt(snapshot.messages, edited))
    throw new Error(
      'This message came in the same second as the words before it, which would be deleted with it. Send it as a new message instead.',
    )

  if (mode === 'fork') {
    const newSessionId = await forkSession(sessionId, edited.created)
    chatQueueStore.update(newSessionId, append(createQueuedMessage({ msg: text, images })))
    dispatchAppEvent(AppEvents.SESSION_FORKED, { sessionId, newSessionId })
    return
  }

  if (!allowsRewriting(snapshot)) return
  const message = createUserMessage(text, images)
  // Stored from here on, because the window may close before the agent has stopped.
  const edit = { replacedId: messageId, isHeldBack: true }
  recordSent(sessionId, message, { earlier: messagesBefore(snapshot.messages, messageId) }, edit)
  if (snapshot.activePromptAttemptId)
    await cancelWaitingTurn(sessionId, snapshot.activePromptAttemptId).catch((error) => {
      chatQueueStore.update(sessionId, forgetSentId(message.id))
      throw error
    })
  const now = chatStoreReader.getSnapshot(sessionId)
  // The user has pressed Stop while the turn was being cancelled.
  if (snapshot.activePromptAttemptId && now?.chatState !== ChatState.Thinking)
    return void returnToQueue(sessionId, message)

  // The attempt begins before the conversation is truncated, so that no other prompt starts
  // meanwhile.
  const attemptId = crypto.randomUUID()
  chatStore.startPromptAttempt(sessionId, attemptId)
  // `now` lacks messages that were sent into the cancelled turn but never read by the agent.
  const { messages } = now ?? snapshot
  const earlier = messagesBefore(messages, messageId)
  const isRead = earlier.length < messages.length
  const replaced = isRead ? messages.slice(earlier.length) : [edited]
  const { sent } = chatQueueStore.getSnapshot(sessionId)
  recordSent(sessionId, message, { earlier, replaced }, { replacedId: messageId })
  try {
    // Truncating would delete messages of a turn in another window.
    if (!(await claimTurn(sessionId))) throw new Error('The agent is at work in another window')
    await confirmLeftMessages(sessionId, messages, message)
    if (isRead) await truncateConversation(sessionId, edited.created)
    if (!chatStore.isCurrentPromptAttempt(sessionId, attemptId)) {
      returnToQueue(sessionId, message)
      chatStore.setMessages(sessionId, earlier)
      return void chatStore.clearPromptCancellation(sessionId, attemptId)
    }
    chatStore.setMessages(sessionId, [...earlier, message])
    await submitMessage(sessionId, message, callbacks, attemptId)
  } catch (error) {
    // Messages that are still shown weren't replaced, and may not have reached the agent yet.
    const shown = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
    const kept = replaced.filter((one) => shown.includes(one)).map(({ id }) => id)
    chatQueueStore.update(sessionId, (queue) => ({
      ...queue,
      sent: [
        ...sent.filter(({ id }) => kept.includes(id)),
        ...queue.sent.filter(({ id }) => id !== message.id),
      ],
    }))
    chatStore.clearPromptCancellation(sessionId, attemptId)
    chatStore.finishPromptAttemptIfCurrent(sessionId, attemptId)
    throw error
  }
}

import { AppEvents, dispatchAppEvent } from '../chat/events'
import {
  ChatState,
  createUserMessage,
  getPendingToolConfirmationIds,
  type ImageAttachment,
} from '../chat/messages'
import { chatStore, chatStoreReader, type SessionSnapshot } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'
import { chatQueueStore } from '../queue/chatQueueStore'
import { append, createQueuedMessage } from '../queue/queueChanges'
import { keepSent, releaseSent, takeBack } from '../queue/sentMessages'
import { cancelSessionRequests } from './cancelSessionRequests'
import { forkSession, truncateConversation } from './catalogue'
import { getCurrent, type PromptCallbacks } from './promptCallbacks'
import { cancelPrompt } from './promptRequests'
import { submitMessage } from './submitMessage'
import { canCutAt } from './wholeSeconds'

/** Ends a turn that waits for the user to approve a tool. */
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
  await ended
}

/** A conversation can be rewritten while its agent rests, or waits for an approval. */
export function allowsRewriting(snapshot: SessionSnapshot): boolean {
  const status = getTurnStatus(snapshot)
  if (status !== 'waiting') return status === 'idle'
  const { activePromptAttemptId, messages } = snapshot
  return activePromptAttemptId !== null && getPendingToolConfirmationIds(messages).size > 0
}

/** Puts a new text in the place of a user message, here or in a fork, and lets the agent go on. */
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
    dispatchAppEvent(AppEvents.SESSION_FORKED, { newSessionId })
    return
  }

  if (!allowsRewriting(snapshot)) return
  if (snapshot.activePromptAttemptId)
    await cancelWaitingTurn(sessionId, snapshot.activePromptAttemptId)
  chatStore.setChatState(sessionId, ChatState.Thinking)
  const position = snapshot.messages.indexOf(edited)
  const earlier = snapshot.messages.slice(0, position)
  const replaced = snapshot.messages.slice(position)
  const { sent } = chatQueueStore.getSnapshot(sessionId)
  const message = createUserMessage(text, images)
  keepSent(sessionId, message, { earlier, replaced })
  try {
    await truncateConversation(sessionId, edited.created)
    chatStore.setMessages(sessionId, [...earlier, message])
    // Stopped meanwhile.
    if (chatStoreReader.getSnapshot(sessionId)?.chatState !== ChatState.Thinking)
      return void takeBack(sessionId, message)
    await submitMessage(sessionId, message, callbacks)
  } catch (error) {
    releaseSent(sessionId, message)
    // What is still there hasn't been replaced, and the agent may not have it yet.
    const shown = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
    const kept = replaced.filter((one) => shown.includes(one)).map(({ id }) => id)
    chatQueueStore.update(sessionId, (queue) => ({
      ...queue,
      sent: [...sent.filter(({ id }) => kept.includes(id)), ...queue.sent],
    }))
    chatStore.setChatState(sessionId, ChatState.Idle)
    throw error
  }
}

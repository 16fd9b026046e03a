import type { StopReason } from '@agentclientprotocol/sdk/unstable'
import { isAcpReconnecting } from '../acp/connection'
import type { ChatMessage } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { getCreditsExhaustedInfo, getUserFacingErrorText, isSessionGoneError } from '../errors'
import { chatQueueStore } from '../queue/chatQueueStore'
import { forgetSentId, holdBack } from '../queue/queueChanges'
import { returnToQueue } from '../queue/sentMessages'
import { createCreditsNotice } from './creditsNotice'
import { followOutlivedTurn } from './followOutlivedTurn'
import { getCurrent, type PromptCallbacks } from './promptCallbacks'
import { cancelPrompt, sendPrompt } from './promptRequests'
import { recoverGoneSession } from './recoverGoneSession'
import { handOverReminders } from './reminders'
import { claimTurn } from './turnClaims'
import { waitForOwnSecond } from './wholeSeconds'

/** How a message has fared by the time its `submitMessage` resolves. */
type Outcome =
  /** The agent has ended its turn. */
  | 'finished'
  /** The user has stopped it. */
  | 'stopped'
  /** The error is shown in the chat, and the queue waits for the user. */
  | 'failed'
  /** Not sent: another prompt of this window is running. */
  | 'refused'
  /** Not sent: another window runs a turn in the session. The message is back in the queue. */
  | 'returnedToQueue'
  /** The backend had lost the session. A new session has the message in its queue. */
  | 'movedToNewSession'
  /** The connection was lost or the session deleted. `onFinish` is called if the turn finishes. */
  | 'cutOff'

/**
 * Sends a prompt and resolves at the end of the agent's turn. Refuses while another prompt is
 * running, unless that is the replaced attempt. `onFinish` is called only for turns that have
 * finished or failed.
 */
export async function submitMessage(
  sessionId: string,
  message: ChatMessage,
  callbacks: PromptCallbacks,
  replacedAttemptId: string | null = null,
): Promise<Outcome> {
  handOverReminders(message)
  const before = chatStoreReader.getSnapshot(sessionId)
  if (before?.pendingCancelPromptAttemptId)
    throw new Error('Cannot submit while prompt cancellation is pending')
  if (before && before.activePromptAttemptId !== replacedAttemptId) return 'refused'

  const attemptId = crypto.randomUUID()
  chatStore.startPromptAttempt(sessionId, attemptId)
  const finish = (error?: string, stopReason?: StopReason) => {
    if (chatStore.finishPromptAttemptIfCurrent(sessionId, attemptId, stopReason))
      callbacks.onFinish?.(error)
  }
  // A prompt must not be sent after the user has stopped it or its connection was lost.
  const isWanted = () => chatStore.isCurrentPromptAttempt(sessionId, attemptId)
  try {
    if (!(await claimTurn(sessionId))) {
      // The message was never sent, so an equal one in the conversation can't be its copy.
      returnToQueue(sessionId, message, { earlierCopies: undefined })
      chatStore.clearPromptCancellation(sessionId, attemptId)
      chatStore.finishPromptAttemptIfCurrent(sessionId, attemptId)
      return 'returnedToQueue'
    }
    await waitForOwnSecond(sessionId, message)
    const stopReason = await sendPrompt(sessionId, message, isWanted)
    if (stopReason) chatQueueStore.update(sessionId, forgetSentId(message.id))
    if (chatStore.clearPromptCancellation(sessionId, attemptId)) {
      if (!stopReason) returnToQueue(sessionId, message)
      return 'stopped'
    }
    finish(undefined, stopReason)
    return stopReason ? 'finished' : 'cutOff'
  } catch (error) {
    // A stopped turn may end with an error, which is of no interest.
    if (chatStore.clearPromptCancellation(sessionId, attemptId)) {
      // The cancellation may be lost with the connection, and the turn would go on.
      if (isAcpReconnecting()) cancelPrompt(sessionId).catch(() => {})
      return 'stopped'
    }
    if (isSessionGoneError(error)) {
      if (await recoverGoneSession(sessionId, message, attemptId, callbacks))
        return 'movedToNewSession'
    }
    if (!isWanted()) {
      followOutlivedTurn(sessionId, message, () => callbacks.onFinish?.())
      return 'cutOff'
    }
    chatQueueStore.update(sessionId, holdBack)
    finish(showFailure(sessionId, error, callbacks))
    return 'failed'
  }
}

/** Shows why a turn has failed. Returns the text to report; used-up credits need none. */
function showFailure(
  sessionId: string,
  error: unknown,
  callbacks: PromptCallbacks,
): string | undefined {
  const credits = getCreditsExhaustedInfo(error)
  if (!credits) {
    const text = getUserFacingErrorText(error)
    chatStore.setSubmitError(sessionId, text)
    return text
  }
  const messages = getCurrent(sessionId, callbacks)?.messages ?? []
  chatStore.setSubmitError(sessionId, 'insufficient credit balance')
  chatStore.setMessages(sessionId, [...messages, createCreditsNotice(credits)])
  return undefined
}

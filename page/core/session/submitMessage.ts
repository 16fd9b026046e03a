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

/**
 * Sends a prompt and resolves at the end of the agent's turn. Resolves to false if another prompt
 * is running, unless that is the replaced attempt. Errors of the turn are reported in the session's
 * `submitError` and to `onFinish`.
 */
export async function submitMessage(
  sessionId: string,
  message: ChatMessage,
  callbacks: PromptCallbacks,
  replacedAttemptId: string | null = null,
): Promise<boolean> {
  handOverReminders(message)
  const before = chatStoreReader.getSnapshot(sessionId)
  if (before?.pendingCancelPromptAttemptId)
    throw new Error('Cannot submit while prompt cancellation is pending')
  if (before && before.activePromptAttemptId !== replacedAttemptId) return false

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
      return true
    }
    await waitForOwnSecond(sessionId, message)
    const stopReason = await sendPrompt(sessionId, message, isWanted)
    if (stopReason) chatQueueStore.update(sessionId, forgetSentId(message.id))
    if (!chatStore.clearPromptCancellation(sessionId, attemptId)) finish(undefined, stopReason)
    else if (!stopReason) returnToQueue(sessionId, message)
  } catch (error) {
    // A stopped turn may end with an error, which is of no interest.
    if (chatStore.clearPromptCancellation(sessionId, attemptId)) {
      // The cancellation may be lost with the connection, and the turn would go on.
      if (isAcpReconnecting()) cancelPrompt(sessionId).catch(() => {})
      return true
    }
    if (isSessionGoneError(error)) {
      if (await recoverGoneSession(sessionId, message, attemptId, callbacks)) return true
    }
    if (!isWanted()) {
      followOutlivedTurn(sessionId, message, () => callbacks.onFinish?.())
      return true
    }
    chatQueueStore.update(sessionId, holdBack)
    const credits = getCreditsExhaustedInfo(error)
    if (credits) {
      const messages = getCurrent(sessionId, callbacks)?.messages ?? []
      chatStore.setSubmitError(sessionId, 'insufficient credit balance')
      chatStore.setMessages(sessionId, [...messages, createCreditsNotice(credits)])
      finish()
    } else {
      const text = getUserFacingErrorText(error)
      chatStore.setSubmitError(sessionId, text)
      finish(text)
    }
  }
  return true
}

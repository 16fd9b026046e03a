import type { StopReason } from '@agentclientprotocol/sdk/unstable'
import type { ChatMessage } from '../chat/messages'
import { chatStore, chatStoreReader } from '../chat/store'
import { getCreditsExhaustedInfo, getUserFacingErrorText, isSessionGoneError } from '../errors'
import { chatQueueStore } from '../queue/chatQueueStore'
import { forgetSent, holdBack } from '../queue/queueChanges'
import { returnToQueue } from '../queue/sentMessages'
import { createCreditsNotice } from './creditsNotice'
import { followOutlivedTurn } from './followOutlivedTurn'
import { getCurrent, type PromptCallbacks } from './promptCallbacks'
import { sendPrompt } from './promptRequests'
import { recoverGoneSession } from './recoverGoneSession'
import { handOverReminders } from './reminders'
import { claimTurn } from './turnClaims'
import { waitForOwnSecond } from './wholeSeconds'

/**
 * Sends a prompt and follows it to the end of the agent's turn. Answers false when another one is
 * running, except for the attempt that this one takes the place of. A failure is told by the
 * session's `submitError` and by `onFinish`.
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
  // Once it is stopped, or given up with a lost connection, it must not go out any more.
  const isWanted = () => chatStore.isCurrentPromptAttempt(sessionId, attemptId)
  try {
    if (!(await claimTurn(sessionId))) {
      // It never went out, so no other copy can be taken for it.
      returnToQueue(sessionId, message, { isHeldBack: false, earlierCopies: undefined })
      chatStore.clearPromptCancellation(sessionId, attemptId)
      chatStore.finishPromptAttemptIfCurrent(sessionId, attemptId)
      return true
    }
    await waitForOwnSecond(sessionId, message)
    const stopReason = await sendPrompt(sessionId, message, isWanted)
    if (stopReason)
      chatQueueStore.update(
        sessionId,
        forgetSent(({ id }) => id === message.id),
      )
    if (!chatStore.clearPromptCancellation(sessionId, attemptId)) finish(undefined, stopReason)
    else if (!stopReason) returnToQueue(sessionId, message)
  } catch (error) {
    // A turn that was stopped may end in an error too.
    if (chatStore.clearPromptCancellation(sessionId, attemptId)) return true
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

import { AppEvents, dispatchAppEvent } from '../appEvents'
import { type ChatMessage, getMessageImages, joinMessageText } from '../chat/chatMessage'
import { chatStore } from '../chat/store'
import { chatQueueStore } from '../queue/chatQueueStore'
import { createQueuedMessage, forgetSentId, requeue } from '../queue/queueChanges'
import { cancelSessionRequests } from './cancelSessionRequests'
import { createSession } from './createSession'
import { getCurrent, type PromptCallbacks } from './promptCallbacks'

const tried = new Set<string>()

/** Call when the user deletes a session, so that its turn isn't continued in a new one. */
export function giveUpSession(sessionId: string): void {
  tried.add(sessionId)
}

/**
 * Replaces a session that the backend no longer has by a new one, which gets the failed message and
 * the rest of the queue. Each session gets one try. False when it wasn't replaced.
 */
export async function recoverGoneSession(
  sessionId: string,
  message: ChatMessage,
  attemptId: string,
  callbacks: PromptCallbacks,
): Promise<boolean> {
  const submission = { msg: joinMessageText(message), images: getMessageImages(message) }
  const workingDir = getCurrent(sessionId, callbacks)?.session?.working_dir
  if (!submission.msg && submission.images.length === 0) return false
  if (!workingDir || tried.has(sessionId)) return false
  tried.add(sessionId)
  try {
    const { id: newSessionId } = await createSession(workingDir)
    // If the backend loses the new session too, no third one is created.
    tried.add(newSessionId)
    chatQueueStore.update(sessionId, (queue) => {
      const others = forgetSentId(message.id)(queue)
      return requeue(createQueuedMessage(submission))(others)
    })
    chatQueueStore.move(sessionId, newSessionId)
    chatStore.finishPromptAttemptIfCurrent(sessionId, attemptId)
    cancelSessionRequests(sessionId)
    dispatchAppEvent(AppEvents.SESSION_DELETED, { sessionId })
    dispatchAppEvent(AppEvents.SESSION_FORKED, { sessionId, newSessionId, isReplaced: true })
    return true
  } catch (error) {
    console.error('Failed to recover the deleted session:', error)
    return false
  }
}

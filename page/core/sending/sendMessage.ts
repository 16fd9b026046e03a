import type { ChatSubmission } from '../chat/chatSubmission'
import { markManualCompaction } from '../chat/compactionTracker'
import { chatStoreReader } from '../chat/store'
import { isTurnRunning } from '../chat/turnStatus'
import { createQueuedMessage } from '../queue/queueChanges'
import { returnToQueue } from '../queue/sentMessages'
import { repeatTurn } from '../session/startTurn'
import { followTurn } from '../session/turnEnds'
import { trimMessage } from '../trimMessage'
import { dispatch } from './dispatch'
import { isFree, readSituation } from './situation'

/**
 * Sends a message, or queues it while the agent is busy. It is stored until the agent has it.
 * `typed` is the text that the user typed, where words like "stop" interrupt the agent. Returns
 * whether the message was sent at once.
 */
export function sendMessage(
  sessionId: string,
  submission: ChatSubmission,
  typed?: string,
): boolean {
  if (submission.msg.trim() === '/compact') markManualCompaction(sessionId)
  const message = createQueuedMessage(submission)
  return dispatch(sessionId, { type: 'written', message, typed }) === true
}

/** Sends a message of the conversation again, as soon as the agent is free. */
export function resendMessage(sessionId: string, id: string, { msg, images }: ChatSubmission) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const last = snapshot?.messages.at(-1)
  if (last?.role === 'user' && last.id === id) {
    // The last message can be answered where it is, without a copy.
    if (isFree(readSituation(sessionId)) && repeatTurn(sessionId, followTurn(sessionId))) return
    // Without a connection it is unknown whether the message arrived. The queue checks that before
    // it sends the message, while a copy would always be sent.
    if (!isTurnRunning(snapshot) && returnToQueue(sessionId, last, { isHeldBack: false })) return
  }
  if (msg.trim() || images.length > 0) sendMessage(sessionId, { msg: trimMessage(msg), images })
}

/** Sends a queued message before the others: into the running turn, or else after stopping it. */
export async function sendNow(sessionId: string, id: string): Promise<void> {
  await dispatch(sessionId, { type: 'sendNow', id })
}

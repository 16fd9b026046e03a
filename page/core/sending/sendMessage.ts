import type { ChatSubmission } from '../chat/chatSubmission'
import { markManualCompaction } from '../chat/compactionTracker'
import { chatStoreReader } from '../chat/store'
import { isTurnRunning } from '../chat/turnStatus'
import { createQueuedMessage } from '../queue/queueChanges'
import { returnToQueue } from '../queue/sentMessages'
import { repeatTurn } from '../session/startTurn'
import { followTurn } from '../session/turnEnds'
import { dispatch } from './dispatch'
import { isFree, readSituation } from './situation'

/**
 * Takes a message for a chat, whatever the chat is doing. From here on it is safe: it is kept until
 * the agent has it. `typed` are the user's own words of it, by which they may tell the agent to
 * stop. True when the message goes out at once.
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

/** Sends a message of the conversation once more, as soon as the agent is free. */
export function resendMessage(sessionId: string, id: string, { msg, images }: ChatSubmission) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const last = snapshot?.messages.at(-1)
  if (last?.role === 'user' && last.id === id) {
    // It stands where it belongs already.
    if (isFree(readSituation(sessionId)) && repeatTurn(sessionId, followTurn(sessionId))) return
    // Without a connection nobody knows whether it has got lost, so a copy may be one too many.
    if (!isTurnRunning(snapshot) && returnToQueue(sessionId, last, { isHeldBack: false })) return
  }
  if (msg.trim() || images.length > 0) sendMessage(sessionId, { msg: msg.trim(), images })
}

/** Sends a queued message before the others: into the running turn, or else in place of it. */
export async function sendNow(sessionId: string, id: string): Promise<void> {
  await dispatch(sessionId, { type: 'sendNow', id })
}

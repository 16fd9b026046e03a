import { isAgentReachable } from '../../core/acp/isAgentReachable'
import { isPrompt } from '../../core/chat/messageRoles'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { getTurnStatus } from '../../core/chat/turnStatus'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { autoResume } from '../background/cutOffTurns/autoResume'
import { listBackgroundJobs } from '../background/jobs/backgroundJobs'
import { pendingContinuations } from '../background/unansweredTurns/pendingContinuations'

/** Whether the chat is active or has content that the backend may not have received. */
function isNeeded(sessionId: string): boolean {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const { messages, sent } = chatQueueStore.getSnapshot(sessionId)
  const last = snapshot?.messages.at(-1)
  return (
    getTurnStatus(snapshot) !== 'idle' ||
    snapshot?.submitError !== undefined ||
    (last !== undefined && isPrompt(last)) ||
    messages.length + sent.length > 0 ||
    autoResume.getState(sessionId).phase !== 'idle' ||
    pendingContinuations.get(sessionId) !== undefined
  )
}

/**
 * Frees the memory of closed chats, which are loaded again when reopened. Chats that are still
 * needed stay in `closed` for the next call.
 */
export async function releaseChats(closed: Set<string>): Promise<void> {
  if ([...closed].every(isNeeded)) return
  // A job reports its end to its chat, which must still exist then.
  const jobs = await listBackgroundJobs().catch(() => [])
  const withJobs = new Set(jobs.flatMap((job) => (job.claimed ? [] : job.sessionId)))
  if (!isAgentReachable()) return
  for (const sessionId of closed) {
    if (withJobs.has(sessionId) || isNeeded(sessionId)) continue
    closed.delete(sessionId)
    chatStore.deleteSnapshot(sessionId)
  }
}

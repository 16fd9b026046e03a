import { isAcpReconnecting } from '../../core/acp/connection'
import { hasBackendStopped } from '../../core/acp/windowBackend'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { getTurnStatus } from '../../core/chat/turnStatus'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { autoResume } from '../background/autoResume/autoResume'
import { pendingContinuations } from '../background/continuation/pendingContinuations'
import { listBackgroundJobs } from '../background/jobs/backgroundJobs'

/** Something goes on in the chat, or it holds what the backend may not have. */
function isNeeded(sessionId: string): boolean {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const { messages, sent } = chatQueueStore.getSnapshot(sessionId)
  return (
    getTurnStatus(snapshot) !== 'idle' ||
    snapshot?.submitError !== undefined ||
    snapshot?.messages.at(-1)?.role === 'user' ||
    messages.length + sent.length > 0 ||
    autoResume.getState(sessionId).phase !== 'idle' ||
    pendingContinuations.get(sessionId) !== undefined
  )
}

const canReadAgain = () => !isAcpReconnecting() && !hasBackendStopped()

/**
 * Forgets the conversations of closed chats, which are read again when they are opened. Those that
 * are still needed stay, and are looked at the next time.
 */
export async function releaseChats(closed: Set<string>): Promise<void> {
  if ([...closed].every(isNeeded)) return
  // The end of a job is reported to its chat, which has to be there for that.
  const jobs = await listBackgroundJobs().catch(() => [])
  const withJobs = new Set(jobs.flatMap((job) => (job.claimed ? [] : job.sessionId)))
  if (!canReadAgain()) return
  for (const sessionId of closed) {
    if (withJobs.has(sessionId) || isNeeded(sessionId)) continue
    closed.delete(sessionId)
    chatStore.deleteSnapshot(sessionId)
  }
}

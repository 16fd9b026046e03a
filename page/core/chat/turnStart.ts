import type { SessionSnapshot } from './snapshot'
import { chatStoreGlobal, chatStoreReader } from './store'
import { getTurnStatus } from './turnStatus'

interface Activity {
  attemptId: string | null
  since: number
}

const activities = new Map<string, Activity>()

function follow(sessionId: string, snapshot: SessionSnapshot | undefined) {
  const known = activities.get(sessionId)
  const attemptId = snapshot?.activePromptAttemptId ?? known?.attemptId ?? null
  if (getTurnStatus(snapshot) === 'idle') activities.delete(sessionId)
  // After a lost connection the turn goes on without an attempt id and keeps its start time.
  else if (known?.attemptId !== attemptId)
    activities.set(sessionId, { attemptId, since: Date.now() })
}

chatStoreGlobal.subscribeAll(follow)
for (const id of chatStoreGlobal.listSessionIds()) follow(id, chatStoreReader.getSnapshot(id))

/**
 * Start of the session's current turn or loading process, in milliseconds since the epoch.
 * Undefined while the session is idle.
 */
export const getTurnStart = (sessionId: string): number | undefined =>
  activities.get(sessionId)?.since

import type { SessionSnapshot } from './snapshot'
import { chatStoreGlobal, chatStoreReader } from './store'
import { getTurnStatus } from './turnStatus'

interface Work {
  attemptId: string | null
  since: number
}

const work = new Map<string, Work>()

function follow(sessionId: string, snapshot: SessionSnapshot | undefined) {
  const known = work.get(sessionId)
  const attemptId = snapshot?.activePromptAttemptId ?? known?.attemptId ?? null
  if (getTurnStatus(snapshot) === 'idle') work.delete(sessionId)
  // A turn that has outlived its connection has no attempt any more, and is the same one.
  else if (known?.attemptId !== attemptId) work.set(sessionId, { attemptId, since: Date.now() })
}

chatStoreGlobal.subscribeAll(follow)
for (const id of chatStoreGlobal.listSessionIds()) follow(id, chatStoreReader.getSnapshot(id))

/** When a session began with what it is doing, on screen or not; nothing while it rests. */
export const getTurnStart = (sessionId: string): number | undefined => work.get(sessionId)?.since

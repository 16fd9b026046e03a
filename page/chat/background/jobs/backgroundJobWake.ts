import { chatStoreReader } from '../../../core/chat/store'
import { createListeners } from '../../../core/listeners'
import { repeat } from '../../../core/repeat'
import { ifNobodyHolds } from '../../../core/session/heldSessions'
import { isOnScreen } from '../../session/isOnScreen'
import { sessionExists } from '../sessionExists'
import { findObstacleIn, promptUnasked } from '../unasked/promptUnasked'
import { isStopped } from '../unasked/stoppedSessions'
import { type BackgroundJob, claimBackgroundJob, listBackgroundJobs } from './backgroundJobs'
import { buildJobReport } from './jobReport'

const pauseWithJobsMs = 10_000
const pauseWithoutJobsMs = 60_000

/** Whoever has stopped a chat still wants to know how its jobs end, but not before looking at it. */
const occasionIn = (sessionId: string) => ({ isWelcome: isOnScreen(sessionId) })

const canTakeReport = (sessionId: string) =>
  findObstacleIn(sessionId, occasionIn(sessionId)) === undefined

/** Nobody reports the job until the user opens its conversation. */
async function isStranded({ sessionId }: BackgroundJob): Promise<boolean> {
  if (chatStoreReader.getSnapshot(sessionId))
    return isStopped(sessionId) && !isOnScreen(sessionId) && sessionExists(sessionId)
  // A conversation that another window has open gets the report there.
  let isNowhereOpen = false
  await ifNobodyHolds(sessionId, async () => {
    isNowhereOpen = true
  })
  return isNowhereOpen
}

/** Reports finished background jobs to the conversations that started them. */
function createBackgroundJobWake() {
  const listeners = createListeners<[jobs: BackgroundJob[]]>()
  const toldOf = new Set<string>()
  /** Claimed, but their conversation was busy again by then. */
  const unreported = new Map<string, BackgroundJob>()
  let end: (() => void) | undefined

  /** The only place that sends. */
  function report(job: BackgroundJob) {
    const { id, sessionId } = job
    if (promptUnasked(sessionId, buildJobReport(job), [], occasionIn(sessionId)))
      unreported.delete(id)
    else unreported.set(id, job)
  }

  async function wake({ id, sessionId }: BackgroundJob) {
    if (!canTakeReport(sessionId)) return
    try {
      report({ ...(await claimBackgroundJob(id, sessionId)), sessionId })
    } catch {
      // Another window may have been faster. If not, the next round finds the job again.
    }
  }

  async function runRound(): Promise<number> {
    const jobs = await listBackgroundJobs().catch(() => [])
    for (const job of unreported.values()) if (canTakeReport(job.sessionId)) report(job)

    const pending = jobs
      .filter(({ state, claimed }) => state === 'finished' && !claimed)
      .sort((one, other) => one.startedAt - other.startedAt)
    const stranded: BackgroundJob[] = []
    for (const job of pending) {
      await wake(job)
      if (!toldOf.has(job.id) && (await isStranded(job))) stranded.push(job)
    }
    for (const { id } of stranded) toldOf.add(id)
    if (stranded.length > 0) listeners.tell(stranded)
    return jobs.length > 0 ? pauseWithJobsMs : pauseWithoutJobsMs
  }

  return {
    start() {
      end ??= repeat(runRound, pauseWithJobsMs)
    },
    stop() {
      end?.()
      end = undefined
    },
    /** Tells of finished jobs that wait for their conversation to be opened, each once. */
    onStrandedJobs: listeners.add,
  }
}

export const backgroundJobWake = createBackgroundJobWake()

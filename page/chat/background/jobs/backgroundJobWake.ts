import { chatStoreReader } from '../../../core/chat/store'
import { ifNobodyHolds } from '../../../core/session/heldSessions'
import { findObstacleToNewWork } from '../newWork'
import { repeat } from '../repeat'
import { promptUnasked } from '../unasked/promptUnasked'
import { type BackgroundJob, claimBackgroundJob, listBackgroundJobs } from './backgroundJobs'
import { buildJobReport } from './jobReport'

const pauseWithJobs = 10_000
const pauseWithoutJobs = 60_000

type StrandedListener = (jobs: BackgroundJob[]) => void

const canTakeReport = (sessionId: string) => findObstacleToNewWork(sessionId) === undefined

/** Reports finished background jobs to the conversations that started them. */
function createBackgroundJobWake() {
  const listeners = new Set<StrandedListener>()
  const toldOf = new Set<string>()
  /** Claimed, but their conversation was busy again by then. */
  const unreported = new Map<string, BackgroundJob>()
  let end: (() => void) | undefined

  /** The only place that sends. */
  function report(job: BackgroundJob) {
    if (promptUnasked(job.sessionId, buildJobReport(job))) unreported.delete(job.id)
    else unreported.set(job.id, job)
  }

  async function wake({ id, sessionId }: BackgroundJob) {
    if (!canTakeReport(sessionId)) return
    try {
      report({ ...(await claimBackgroundJob(id, sessionId)), sessionId })
    } catch {
      // Another window may have been faster. If not, the next round finds the job again.
    }
  }

  /** A chat that another window has open gets its report there. */
  async function findStranded(jobs: readonly BackgroundJob[]) {
    const stranded: BackgroundJob[] = []
    for (const job of jobs)
      await ifNobodyHolds(job.sessionId, async () => {
        stranded.push(job)
      })
    return stranded
  }

  async function runRound(): Promise<number> {
    const jobs = await listBackgroundJobs().catch(() => [])
    for (const job of unreported.values()) if (canTakeReport(job.sessionId)) report(job)

    const pending = jobs
      .filter(({ state, claimed }) => state === 'finished' && !claimed)
      .sort((one, other) => one.startedAt - other.startedAt)
    const isHere = ({ sessionId }: BackgroundJob) => !!chatStoreReader.getSnapshot(sessionId)
    for (const job of pending.filter(isHere)) await wake(job)

    const elsewhere = pending.filter((job) => !isHere(job) && !toldOf.has(job.id))
    const stranded = await findStranded(elsewhere)
    for (const { id } of stranded) toldOf.add(id)
    if (stranded.length > 0) for (const listener of listeners) listener(stranded)
    return jobs.length > 0 ? pauseWithJobs : pauseWithoutJobs
  }

  return {
    start() {
      end ??= repeat(runRound, pauseWithJobs)
    },
    stop() {
      end?.()
      end = undefined
    },
    /** Tells of finished jobs whose conversation isn't open, each once. */
    onStrandedJobs(listener: StrandedListener): () => void {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
  }
}

export const backgroundJobWake = createBackgroundJobWake()

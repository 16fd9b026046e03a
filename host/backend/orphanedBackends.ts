import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { z } from 'zod'
import type { Logger } from '../log'
import { isRunning } from '../system/isRunning'
import { normalizeFingerprint } from './certificates/certificateTrustStore'
import { readFingerprint } from './localLease'
import { requestExit, stopGraceMs } from './terminateProcess'

/** Startup diagnostics of a backend whose exit was not recorded. */
const startWithoutEnd = z.object({
  pid: z.number(),
  statusUrl: z.string(),
  childExitCode: z.null(),
  childExitSignal: z.null(),
  events: z.array(
    z.object({ details: z.object({ certFingerprint: z.string().optional() }).optional() }),
  ),
})

/**
 * Stops the backends that a killed run left behind: they would run forever, and run the user's
 * schedules a second time. All files are read before the first `await`, because the next start of a
 * backend deletes old ones.
 */
export async function endOrphanedBackends(diagnosticsDir: string, logger: Logger): Promise<void> {
  let files: string[] = []
  try {
    files = readdirSync(diagnosticsDir)
  } catch {
    // No backend has been started yet.
  }
  await Promise.all(
    files.map(async (file) => {
      const host = Number(/-(\d+)\.json$/.exec(file)?.[1])
      if (!host || isRunning(host)) return
      const pid = await findLeftBackend(join(diagnosticsDir, file))
      if (!pid) return
      logger.warn(`An earlier run has left the backend ${pid} behind; ending it`)
      await endProcess(pid, logger)
    }),
  )
}

/**
 * Process id of the backend, if it is still running. The id may have been reused, so the process
 * must answer at the backend's port with the backend's certificate.
 */
async function findLeftBackend(file: string): Promise<number | undefined> {
  try {
    const { pid, statusUrl, events } = startWithoutEnd.parse(JSON.parse(readFileSync(file, 'utf8')))
    const printed = events.flatMap(({ details }) => details?.certFingerprint ?? [])[0]
    const shown = await readFingerprint(statusUrl, AbortSignal.timeout(2000))
    const isSame = printed && normalizeFingerprint(printed) === normalizeFingerprint(shown)
    return isSame ? pid : undefined
  } catch {
    return undefined
  }
}

async function endProcess(pid: number, logger: Logger): Promise<void> {
  try {
    requestExit(pid, logger)
    for (const deadline = performance.now() + stopGraceMs; performance.now() < deadline; ) {
      if (!isRunning(pid)) return
      await delay(100, undefined, { ref: false })
    }
    process.kill(pid, 'SIGKILL')
  } catch (error) {
    logger.error(`The backend ${pid} could not be ended:`, error)
  }
}

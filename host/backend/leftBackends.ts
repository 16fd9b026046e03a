import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { z } from 'zod'
import type { Logger } from '../log'
import { normalizeFingerprint } from './certificateTrustStore'
import { readFingerprint } from './localLease'
import { askToEnd } from './terminateProcess'

/** The notes about the start of a backend whose end nobody has seen. */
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
 * Ends the backends of a run that was killed: they would go on for ever, and run the user's
 * schedules beside the backends of this run. All notes are read before the first pause, as the next
 * start of a backend removes the old ones.
 */
export async function endLeftBackends(
  diagnosticsDir: string,
  logger: Logger,
  graceMs = 5000,
): Promise<void> {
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
      await endProcess(pid, graceMs, logger)
    }),
  )
}

/**
 * By now its number may belong to another process. But whoever still answers at its port with its
 * certificate is that backend, and a process keeps its number as long as it runs.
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

async function endProcess(pid: number, graceMs: number, logger: Logger): Promise<void> {
  try {
    askToEnd(pid, logger)
    for (const deadline = Date.now() + graceMs; Date.now() < deadline; ) {
      if (!isRunning(pid)) return
      await delay(100, undefined, { ref: false })
    }
    process.kill(pid, 'SIGKILL')
  } catch (error) {
    logger.error(`The backend ${pid} could not be ended:`, error)
  }
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}

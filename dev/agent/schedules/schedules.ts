/*
 * Keeps schedules in one JSON file and plays a schedule's recipe in a new session. The run in
 * progress is recorded in that file, which is how other processes see it and ask it to stop. The
 * runner polls the file for the kill flag or the removal of its entry, and the process that asked
 * waits until the run is gone. Edits go through change, whose callback works on the stored list in
 * place.
 */
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { z } from 'zod'
import type { RunningJobInfo, ScheduledJob } from '../../../protocol/records/schedules'
import { readRecipeFile } from '../recipes/library'
import { startRecipeSession } from '../recipes/sessions'
import { promptOf } from '../recipes/unattended'
import { liveSession } from '../sessions/live'
import { isAlive } from '../sessions/sessions'
import { dataFolder } from '../state/folders'
import { recordFile } from '../state/recordFile'
import { answerPrompt } from '../turns/prompt'
import { parseCron } from './cron'

/**
 * How often a runner looks for a request to stop, so a cancel can lag behind the request by about
 * this long.
 */
const killPollMs = 500

const schedule = z.object({
  id: z.string(),
  /** Path of the recipe file. */
  source: z.string(),
  cron: z.string(),
  paused: z.boolean().default(false),
  last_run: z.string().optional(),
  last_session_id: z.string().optional(),
  /** Scheduled time of the last run that any backend started. */
  last_fired: z.string().optional(),
  /** The run in progress. `runner` is the id of the process that plays it. */
  run: z
    .object({
      runner: z.int(),
      session_id: z.string(),
      started: z.string(),
      kill: z.boolean().default(false),
    })
    .optional(),
})
/**
 * The output form, in which the defaults of paused and kill are already filled in.
 */
type Schedule = z.output<typeof schedule>

const schedules = recordFile(join(dataFolder, 'schedule.json'), z.array(schedule), [])

/**
 * A process that died during a run leaves the run in the file. It then counts as not running, so
 * it does not block the next one.
 */
const runOf = ({ run }: Schedule) => (run && isAlive(run.runner) ? run : undefined)

export function toScheduledJob(stored: Schedule): ScheduledJob {
  const run = runOf(stored)
  return {
    id: stored.id,
    source: stored.source,
    cron: stored.cron,
    lastRun: stored.last_run,
    currentlyRunning: run !== undefined,
    paused: stored.paused,
    currentSessionId: run?.session_id,
    jobStartTime: run?.started,
  }
}

export const listSchedules = (): Schedule[] => schedules.read()

function findSchedule(id: string): Schedule {
  const found = listSchedules().find((stored) => stored.id === id)
  if (!found) throw new Error(`There is no schedule "${id}"`)
  return found
}

/**
 * Gives undefined where findSchedule throws, because a schedule may be deleted during its run.
 */
const findRun = (id: string) => listSchedules().find((stored) => stored.id === id)?.run

/** Calls `getSource`, which may save a new recipe, only when all other checks have passed. */
export function addSchedule(id: string, cron: string, getSource: () => string): ScheduledJob {
  // Checked first, so an invalid expression throws before the list is changed or a recipe saved.
  parseCron(cron)
  return schedules.change((all) => {
    if (all.some((other) => other.id === id)) throw new Error(`A schedule "${id}" exists already`)
    // Parsing fills in paused as false.
    const added = schedule.parse({ id, source: getSource(), cron })
    all.push(added)
    return toScheduledJob(added)
  })
}

export function changeSchedule(id: string, change: (stored: Schedule) => void): ScheduledJob {
  return schedules.change((all) => {
    const stored = all.find((candidate) => candidate.id === id)
    if (!stored) throw new Error(`There is no schedule "${id}"`)
    change(stored)
    // Built after the change, so callers see the new state.
    return toScheduledJob(stored)
  })
}

export function changeCron(id: string, cron: string): ScheduledJob {
  parseCron(cron)
  return changeSchedule(id, (stored) => {
    stored.cron = cron
  })
}

export function removeSchedules(fits: (stored: Schedule) => boolean): void {
  schedules.change((all) => {
    // Refills the same array, since the callback edits the list in place and returns nothing.
    all.splice(0, all.length, ...all.filter((stored) => !fits(stored)))
  })
}

export async function runSchedule(
  id: string,
): Promise<{ status: 'completed' | 'cancelled'; sessionId: string }> {
  const found = findSchedule(id)
  if (runOf(found)) throw new Error(`The schedule "${id}" is running already`)
  // A missing or invalid recipe file throws here, before a session or a run exists.
  const recipe = readRecipeFile(found.source)
  const session = startRecipeSession(recipe, id)
  // Recorded before the turn starts, so other processes can find the run and stop it from the
  // beginning.
  changeSchedule(id, (stored) => {
    stored.run = {
      runner: process.pid,
      session_id: session.id,
      started: new Date().toISOString(),
      kill: false,
    }
  })
  const live = liveSession(session.id)
  // Other processes end a run by setting `kill` or by deleting the schedule.
  const killPoll = setInterval(() => {
    const run = findRun(id)
    // Repeated on each poll until the run ends, so a poll that finds no turn to cancel does no
    // harm.
    if (!run || run.kill) live.runningTurn?.cancel()
  }, killPollMs)
  try {
    const { stopReason } = await answerPrompt(live, [{ type: 'text', text: promptOf(recipe) }])
    // Stop reasons other than cancelled count as completed. An error from the turn reaches the
    // caller after the cleanup below.
    return { status: stopReason === 'cancelled' ? 'cancelled' : 'completed', sessionId: session.id }
  } finally {
    clearInterval(killPoll)
    // If the schedule was deleted meanwhile, changeSchedule would throw, and that error would
    // replace the outcome of the run.
    if (findRun(id)) {
      changeSchedule(id, (stored) => {
        stored.run = undefined
        // The time at which the run ended, also when it failed or was cancelled.
        stored.last_run = new Date().toISOString()
        stored.last_session_id = session.id
      })
    }
  }
}

/** Resolves once the run has ended. */
export async function killRun(id: string): Promise<string> {
  // For a run whose process has died the flag is still set, but the job reports that nothing is
  // running, so there is no waiting.
  const { currentlyRunning } = changeSchedule(id, (stored) => {
    if (stored.run) stored.run.kill = true
  })
  if (!currentlyRunning) return `"${id}" is not running`
  // Asks every 50 ms. The wait ends when the runner has cleared its run, or when its process is no
  // longer alive.
  while (inspectRun(id).running) await delay(killPollMs / 10)
  return `The run of "${id}" has been stopped`
}

export function inspectRun(id: string): RunningJobInfo {
  const run = runOf(findSchedule(id))
  if (!run) return { running: false }
  // The duration is in whole seconds, rounded down: a run that started 90.9 seconds ago gives 90.
  return {
    running: true,
    sessionId: run.session_id,
    jobStartTime: run.started,
    runningDurationSeconds: Math.floor((Date.now() - Date.parse(run.started)) / 1000),
  }
}

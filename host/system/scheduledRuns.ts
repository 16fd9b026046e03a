import { basename } from 'node:path'
import { z } from 'zod'

/** What the backend notes about a schedule, as far as it matters here. */
const schedule = z.object({
  id: z.string().min(1),
  /** The time of the last run, compared as it stands; empty before the first run. */
  last_run: z.string().catch(''),
  last_session_id: z.string().catch(''),
  /** The file of the recipe that runs. */
  source: z.string().catch(''),
  paused: z.boolean().catch(false),
})
export type Schedule = z.output<typeof schedule>

/** The schedules in the text of a schedule file; none when it holds something else. */
export function parseSchedules(text: string): Schedule[] {
  let records: unknown
  try {
    records = JSON.parse(text)
  } catch {
    return []
  }
  if (!Array.isArray(records)) return []
  return records.flatMap((record) => schedule.safeParse(record).data ?? [])
}

/** What has run since the last look. A schedule seen for the first time only begins to count. */
export function detectCompletedScheduleRuns(
  schedules: readonly Schedule[],
  lastRuns: ReadonlyMap<string, string>,
): { completed: Schedule[]; next: Map<string, string> } {
  const next = new Map(lastRuns)
  for (const { id, last_run } of schedules) next.set(id, last_run)
  const completed = schedules.filter(({ id, last_run, paused }) => {
    const before = lastRuns.get(id)
    return !paused && last_run !== '' && before !== undefined && before !== last_run
  })
  return { completed, next }
}

/** What a notification calls a schedule: the title of its recipe, else the recipe's file name. */
export function scheduleTitle({ id, source }: Schedule, recipe: string | undefined): string {
  const title = recipe?.match(/^title:(.*)$/m)?.[1]?.trim()
  if (title) return title.replace(/^['"]|['"]$/g, '').slice(0, 80)
  return (basename(source) || id).replace(/\.ya?ml$/, '')
}

import { basename } from 'node:path'
import { z } from 'zod'

/** The part of a backend's schedule record that is needed here. */
const schedule = z.object({
  id: z.string().min(1),
  /** Time of the last run, only compared for equality; empty before the first run. */
  last_run: z.string().catch(''),
  last_session_id: z.string().catch(''),
  /** Path of the recipe that it runs. */
  source: z.string().catch(''),
  paused: z.boolean().catch(false),
})
export type Schedule = z.output<typeof schedule>

/** Parses a schedule file; empty when the text is invalid. */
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

/** Finds schedules that ran since the last poll. One seen for the first time is only recorded. */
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

/** Title for the notification: that of the recipe, else its file name. */
export function scheduleTitle({ id, source }: Schedule, recipe: string | undefined): string {
  const title = recipe?.match(/^title:(.*)$/m)?.[1]?.trim()
  if (title) return title.replace(/^['"]|['"]$/g, '').slice(0, 80)
  return (basename(source) || id).replace(/\.ya?ml$/, '')
}

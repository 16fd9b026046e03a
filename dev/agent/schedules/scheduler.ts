import { parseCron } from './cron'
import { changeSchedule, listSchedules, runSchedule } from './schedules'

/** Runs due schedules. Every window's backend does this; `claim` lets one of them start a run. */
export function startScheduler(): void {
  let served = currentSecond()
  setInterval(() => {
    const now = currentSecond()
    while (served < now) {
      served += 1000
      runDue(new Date(served))
    }
  }, 1000)
}

const currentSecond = () => Math.floor(Date.now() / 1000) * 1000

function runDue(moment: Date): void {
  for (const { id, cron, paused } of listSchedules()) {
    if (paused || !isDue(cron, moment) || !claim(id, moment.toISOString())) continue
    runSchedule(id).catch((error) => console.error(`The schedule "${id}" failed:`, error))
  }
}

/**
 * An invalid expression counts as never due: schedule.json can be edited by hand, and one bad entry
 * must not stop the others.
 */
function isDue(cron: string, moment: Date): boolean {
  try {
    return parseCron(cron)(moment)
  } catch {
    return false
  }
}

function claim(id: string, moment: string): boolean {
  let claimed = false
  changeSchedule(id, (stored) => {
    claimed = stored.last_fired !== moment
    stored.last_fired = moment
  })
  return claimed
}

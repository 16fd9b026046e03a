import { describeCronExpression } from '../../schedules/cron/describeCron'

/** When a schedule runs, as the end of an English sentence. */
export function describeRuns(cron: string): string {
  try {
    const withoutSeconds = cron.trim().split(/\s+/).slice(-5).join(' ')
    return describeCronExpression(withoutSeconds).toLowerCase()
  } catch {
    return cron
  }
}

import { describeCronExpression } from '../../schedules/cron/describeCron'

/** Describes a schedule in lower case, to end an English sentence. */
export function describeRuns(cron: string): string {
  try {
    const withoutSeconds = cron.trim().split(/\s+/).slice(-5).join(' ')
    return describeCronExpression(withoutSeconds).toLowerCase()
  } catch {
    return cron
  }
}

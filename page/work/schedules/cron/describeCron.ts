import cronstrue from 'cronstrue'

/** Describes an expression of five or six fields in English. Throws when it is invalid. */
export function describeCronExpression(text: string): string {
  const fields = text.trim().split(/\s+/)
  if (fields.length !== 5 && fields.length !== 6) throw new Error('Expected 5 or 6 fields')
  try {
    return cronstrue.toString(fields.join(' '))
  } catch (error) {
    // cronstrue throws strings instead of errors.
    throw new Error(String(error).replace(/^Error:\s*/, ''), { cause: error })
  }
}

/** Describes an expression for lists. Returns invalid ones unchanged. */
export function describeSchedule(cron: string): string {
  try {
    return describeCronExpression(cron)
  } catch {
    return cron
  }
}

/** Describes a schedule in lower case, to end an English sentence. */
export function describeRuns(cron: string): string {
  try {
    const withoutSeconds = cron.trim().split(/\s+/).slice(-5).join(' ')
    return describeCronExpression(withoutSeconds).toLowerCase()
  } catch {
    return cron
  }
}

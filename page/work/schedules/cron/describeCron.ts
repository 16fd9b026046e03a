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

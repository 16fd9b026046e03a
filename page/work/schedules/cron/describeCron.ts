import cronstrue from 'cronstrue'

/** An English sentence for an expression of five or six fields; fails with what is wrong with it. */
export function describeCronExpression(text: string): string {
  const fields = text.trim().split(/\s+/)
  if (fields.length !== 5 && fields.length !== 6) throw new Error('Expected 5 or 6 fields')
  try {
    return cronstrue.toString(fields.join(' '))
  } catch (error) {
    // The library throws texts.
    throw new Error(String(error).replace(/^Error:\s*/, ''), { cause: error })
  }
}

/** For lists, which show an expression that can't be described as it is. */
export function describeSchedule(cron: string): string {
  try {
    return describeCronExpression(cron)
  } catch {
    return cron
  }
}

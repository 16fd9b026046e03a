import { z } from 'zod'

/** Returns the backend's answer to a request as `record` reads it. Throws when it is malformed. */
export function checkAnswer(wire: string, record: z.ZodType, answer: unknown): unknown {
  const checked = record.safeParse(answer)
  if (checked.success) return checked.data
  const faults = checked.error.issues.map(
    (issue) => `${z.core.toDotPath(issue.path) || 'answer'}: ${issue.message}`,
  )
  throw new Error(`Unexpected answer to ${wire} (${faults.join('; ')})`, { cause: checked.error })
}

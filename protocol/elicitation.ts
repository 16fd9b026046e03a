import { z } from 'zod'
import { jsonMap, openRecord } from './kinds'

/**
 * The standard request `elicitation/create`. The protocol library's own check takes members out of
 * a form's fields and refuses fields without a type, so the form is taken as it comes.
 */
export const elicitationRequest = openRecord({
  mode: z.string(),
  message: z.string(),
  /** Absent when the request belongs to no session. */
  sessionId: z.string().nullish(),
  /** JSON Schema of the form. */
  requestedSchema: jsonMap.default({}),
})
export type ElicitationRequest = z.output<typeof elicitationRequest>

import { z } from 'zod'
import { jsonMap, openRecord } from './kinds'

/**
 * The standard request `elicitation/create`. The protocol library's own schema drops members of
 * form fields and refuses fields without a type, so this one leaves the form unchecked.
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

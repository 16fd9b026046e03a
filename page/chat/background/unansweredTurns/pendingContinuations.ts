import { z } from 'zod'
import { createStoredRecord } from '../../../core/storedRecord'

const decision = z.object({
  question: z.string(),
  defaultAction: z.string(),
  expiresInMinutes: z.number(),
})

/** Scheduled continuations by session, shared by all windows. */
export const pendingContinuations = createStoredRecord(
  'qem.pendingContinuation.v1',
  z.object({
    decision,
    decisionKey: z.string().optional(),
    dueAtEpochMs: z.number(),
    sessionContinuations: z.number().catch(0),
    firedSignature: z.string().nullable().catch(null),
  }),
)

import { z } from 'zod'

export const thinkingEfforts = ['off', 'low', 'medium', 'high', 'max'] as const
export type ThinkingEffort = (typeof thinkingEfforts)[number]

export const findThinkingEffort = (value: unknown): ThinkingEffort | undefined =>
  thinkingEfforts.find((effort) => effort === value)

/** Treats a value of the wrong type as absent. */
const optional = <Kind extends z.ZodType>(kind: Kind) => kind.optional().catch(undefined)

export const modelSelection = z.object({
  id: optional(z.string()),
  name: z.string(),
  provider: z.string(),
  /** Display names of the model and its provider. */
  alias: optional(z.string()),
  subtext: optional(z.string()),
  reasoning: optional(z.boolean()),
  context_limit: optional(z.number()),
  request_params: optional(z.object({ thinking_effort: optional(z.enum(thinkingEfforts)) })),
})

export type ModelSelection = z.output<typeof modelSelection>

import { z } from 'zod'

export const thinkingEfforts = ['off', 'low', 'medium', 'high', 'max'] as const
export type ThinkingEffort = (typeof thinkingEfforts)[number]

export const findThinkingEffort = (value: unknown): ThinkingEffort | undefined =>
  thinkingEfforts.find((effort) => effort === value)

/** An optional member that is of another kind counts as absent. */
const optional = <Kind extends z.ZodType>(kind: Kind) => kind.optional().catch(undefined)

export const modelSelection = z.object({
  id: optional(z.string()),
  name: z.string(),
  provider: z.string(),
  /** What people call the model, and its provider. */
  alias: optional(z.string()),
  subtext: optional(z.string()),
  reasoning: optional(z.boolean()),
  context_limit: optional(z.number()),
  request_params: optional(z.object({ thinking_effort: optional(z.enum(thinkingEfforts)) })),
})

/** A model that somebody has chosen, or can choose. */
export type ModelSelection = z.output<typeof modelSelection>

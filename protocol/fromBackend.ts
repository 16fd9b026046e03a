/*
 * Defines the product's own messages from the backend to the page as zod schemas and derives the
 * TypeScript types from them, so that checks and types can't drift apart. The `messages` table at
 * the end pairs each wire name with the schema of its parameters. Only the request for recipe
 * parameters also has a `result`, because the page answers it.
 */
import { z } from 'zod'
import { count, textMap } from './kinds'
import { wirePrefix } from './method'
import { recipeParameter } from './records/recipes'

/**
 * Accepts an integer, null or nothing at all. A missing count stays distinct from zero.
 */
const tokens = z.int().nullish()

/**
 * Nearly all figures may be missing. `isCompaction` is filled in as false when absent, so code
 * that reads the parsed usage needn't handle undefined.
 */
const messageUsage = z.object({
  inputTokens: tokens,
  outputTokens: tokens,
  totalTokens: tokens,
  cacheReadTokens: tokens,
  cacheWriteTokens: tokens,
  cost: z.number().nullish(),
  costSource: z.enum(['provider_reported', 'estimated']).nullish(),
  elapsedMs: count.nullish(),
  timeToFirstTokenMs: count.nullish(),
  isCompaction: z.boolean().default(false),
})
export type MessageUsage = z.output<typeof messageUsage>

/**
 * `sessionUpdate` selects the one schema that the rest is checked against. A kind that isn't
 * listed here fails to parse, so a new kind needs its own entry.
 */
const qemSessionUpdate = z.discriminatedUnion('sessionUpdate', [
  z.object({
    sessionUpdate: z.literal('usage_update'),
    used: count,
    contextLimit: count,
    accumulatedInputTokens: count,
    accumulatedOutputTokens: count,
    accumulatedCost: z.number().nullish(),
  }),
  z.object({
    sessionUpdate: z.literal('status_message'),
    status: z.object({ type: z.enum(['notice', 'progress']), message: z.string() }),
  }),
  z.object({
    sessionUpdate: z.literal('message_usage'),
    messageId: z.string().nullish(),
    usage: messageUsage,
  }),
  z.object({
    sessionUpdate: z.literal('live_voice_interaction_ended'),
    interactionId: z.string(),
    outcome: z.enum(['stopped', 'failed']),
  }),
])
/**
 * A union that narrows by `sessionUpdate`: after a check for `status_message`, for example,
 * `status` is accessible.
 */
export type QemSessionUpdate = z.output<typeof qemSessionUpdate>

/**
 * The update is nested beside the `sessionId` of the session it belongs to.
 */
const qemSessionNotification = z.object({ sessionId: z.string(), update: qemSessionUpdate })
export type QemSessionNotification_unstable = z.output<typeof qemSessionNotification>

const providerDeviceCodeNotification = z.object({
  providerId: z.string(),
  userCode: z.string(),
  verificationUri: z.string(),
  expiresIn: count,
})
export type ProviderDeviceCodeNotification_unstable = z.output<
  typeof providerDeviceCodeNotification
>

/**
 * The parameters to ask the user for. The answer has the shape of `recipeParamsResponse`.
 */
const requestRecipeParams = z.object({
  sessionId: z.string(),
  parameters: z.array(recipeParameter),
  parameterScopeId: z.string().nullish(),
})
export type RequestRecipeParams_unstable = z.output<typeof requestRecipeParams>

/**
 * An empty object parses to `submit` with no values, so a page that wants to cancel must say so
 * explicitly.
 */
const recipeParamsResponse = z.object({
  action: z.enum(['submit', 'cancel']).default('submit'),
  values: textMap.default({}),
})
/** The response as the page sends it: members with a default may be missing. */
export type RecipeParamsResponse_unstable = z.input<typeof recipeParamsResponse>

/** Messages that the backend sends to the page beside the standard ones. */
export const messages = {
  sessionUpdate: { wire: `${wirePrefix}session/update`, params: qemSessionNotification },
  providerDeviceCode: {
    wire: `${wirePrefix}providers/authentication/device-code`,
    params: providerDeviceCodeNotification,
  },
  requestRecipeParams: {
    wire: `${wirePrefix}session/recipe/request-params`,
    params: requestRecipeParams,
    result: recipeParamsResponse,
  },
} as const

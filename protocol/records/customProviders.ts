import { z } from 'zod'
import { textMap } from '../kinds'

const settings = z.object({
  engine: z.string(),
  displayName: z.string(),
  apiUrl: z.string(),
  models: z.array(z.string()).default([]),
  supportsStreaming: z.boolean().nullish(),
  headers: textMap.default({}),
  requiresAuth: z.boolean(),
  catalogProviderId: z.string().nullish(),
  basePath: z.string().nullish(),
  respectSystemProxy: z.boolean().nullish(),
  toolshim: z.boolean(),
})

/** Input for creating or updating a provider that the user defines. */
export const customProviderSpec = settings.extend({
  apiKey: z.string().nullish(),
  preservesThinking: z.boolean().nullish(),
})
/** The input as callers write it: members with a default may be missing. */
export type CustomProviderSpec = z.input<typeof customProviderSpec>

/** A stored provider. `apiKeySet` tells whether there is a key, which is never sent back. */
export const customProviderDetail = settings.extend({
  providerId: z.string(),
  apiKeyEnv: z.string().nullish(),
  apiKeySet: z.boolean(),
  preservesThinking: z.boolean(),
})
export type CustomProviderDetail = z.output<typeof customProviderDetail>

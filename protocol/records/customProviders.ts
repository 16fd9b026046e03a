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

/** What the user's own provider is created from and changed to. */
export const customProviderSpec = settings.extend({
  apiKey: z.string().nullish(),
  preservesThinking: z.boolean().nullish(),
})
/** As a caller builds it. */
export type CustomProviderSpec = z.input<typeof customProviderSpec>

/** The stored provider; it tells whether there is a key, never the key. */
export const customProviderDetail = settings.extend({
  providerId: z.string(),
  apiKeyEnv: z.string().nullish(),
  apiKeySet: z.boolean(),
  preservesThinking: z.boolean(),
})
export type CustomProviderDetail = z.output<typeof customProviderDetail>

import { z } from 'zod'
import { textMap } from '../kinds'

/** What the user's own provider is created from and changed to. */
export const customProviderSpec = z.object({
  engine: z.string(),
  displayName: z.string(),
  apiUrl: z.string(),
  apiKey: z.string().nullish(),
  models: z.array(z.string()).default([]),
  supportsStreaming: z.boolean().nullish(),
  headers: textMap.default({}),
  requiresAuth: z.boolean(),
  catalogProviderId: z.string().nullish(),
  basePath: z.string().nullish(),
  preservesThinking: z.boolean().nullish(),
  respectSystemProxy: z.boolean().nullish(),
  toolshim: z.boolean(),
})
/** As a caller builds it. */
export type CustomProviderSpec = z.input<typeof customProviderSpec>

/** The stored provider; it tells whether there is a key, never the key. */
export const customProviderDetail = z.object({
  providerId: z.string(),
  engine: z.string(),
  displayName: z.string(),
  apiUrl: z.string(),
  models: z.array(z.string()).default([]),
  supportsStreaming: z.boolean().nullish(),
  headers: textMap.default({}),
  requiresAuth: z.boolean(),
  catalogProviderId: z.string().nullish(),
  basePath: z.string().nullish(),
  toolshim: z.boolean(),
  apiKeyEnv: z.string().nullish(),
  apiKeySet: z.boolean(),
  preservesThinking: z.boolean(),
  respectSystemProxy: z.boolean().nullish(),
})
export type CustomProviderDetail = z.output<typeof customProviderDetail>

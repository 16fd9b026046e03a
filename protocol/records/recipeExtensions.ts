import { z } from 'zod'
import { count, openRecord, textMap } from '../kinds'

const shared = {
  name: z.string(),
  description: z.string().nullish(),
  bundled: z.boolean().nullish(),
  available_tools: z.array(z.string()).nullish(),
}

const builtin = openRecord({
  type: z.literal('builtin'),
  ...shared,
  display_name: z.string().nullish(),
  timeout: count.nullish(),
})

const platform = openRecord({
  type: z.literal('platform'),
  ...shared,
  display_name: z.string().nullish(),
})

const stdio = openRecord({
  type: z.literal('stdio'),
  ...shared,
  cmd: z.string(),
  args: z.array(z.string()).optional(),
  envs: textMap.optional(),
  env_keys: z.array(z.string()).optional(),
  timeout: count.nullish(),
  cwd: z.string().nullish(),
})

const streamableHttp = openRecord({
  type: z.literal('streamable_http'),
  ...shared,
  uri: z.string(),
  envs: textMap.optional(),
  env_keys: z.array(z.string()).optional(),
  headers: textMap.optional(),
  timeout: count.nullish(),
  socket: z.string().nullish(),
  client_id: z.string().nullish(),
  client_secret_key: z.string().nullish(),
  scopes: z.array(z.string()).optional(),
})

/** An extension in a recipe file. The application's screens use the same form. */
export const recipeExtension = z.discriminatedUnion('type', [
  builtin,
  platform,
  stdio,
  streamableHttp,
])
export type RecipeExtension = z.output<typeof recipeExtension>

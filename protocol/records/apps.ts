import { z } from 'zod'

/** Tolerates malformed members, so that one of them doesn't remove the app from the list. */
export const mcpAppRecord = z.object({
  name: z.string(),
  uri: z.string().catch(''),
  description: z.string().nullish(),
  /** The servers that provide the app. */
  mcpServers: z.array(z.string()),
  /** The app's HTML. */
  text: z.string().nullish(),
  deletable: z.boolean().catch(false),
  // Size of the app's window in pixels.
  width: z.number().optional().catch(undefined),
  height: z.number().optional().catch(undefined),
  resizable: z.boolean().optional().catch(undefined),
})
export type McpAppRecord = z.output<typeof mcpAppRecord>

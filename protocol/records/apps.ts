import { z } from 'zod'

/** One odd member must not take the whole app from the list. */
export const mcpAppRecord = z.object({
  name: z.string(),
  uri: z.string().catch(''),
  description: z.string().nullish(),
  /** The servers that provide the app. */
  mcpServers: z.array(z.string()),
  /** The app's HTML. */
  text: z.string().nullish(),
  deletable: z.boolean().catch(false),
  // Of the app's window.
  width: z.number().optional().catch(undefined),
  height: z.number().optional().catch(undefined),
  resizable: z.boolean().optional().catch(undefined),
})
export type McpAppRecord = z.output<typeof mcpAppRecord>

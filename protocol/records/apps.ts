import { z } from 'zod'

export const mcpAppRecord = z.object({
  name: z.string(),
  uri: z.string().default(''),
  description: z.string().nullish(),
  /** The servers that provide the app. */
  mcpServers: z.array(z.string()),
  /** The app's HTML. */
  text: z.string().nullish(),
  deletable: z.boolean().default(false),
  // Of the app's window.
  width: z.number().optional(),
  height: z.number().optional(),
  resizable: z.boolean().optional(),
})
export type McpAppRecord = z.output<typeof mcpAppRecord>

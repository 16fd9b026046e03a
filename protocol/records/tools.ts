import { z } from 'zod'
import { jsonMap } from '../kinds'

export const toolPermissionRule = z.enum(['always_allow', 'ask_before', 'never_allow'])
export type ToolPermissionRule = z.output<typeof toolPermissionRule>

export const toolInfo = z.object({
  /** Names of the extension and the tool, joined by "__". */
  name: z.string(),
  description: z.string().nullish(),
  inputSchema: jsonMap.default({ type: 'object' }),
  /** Absent when the user has set no rule for the tool, or one that this version doesn't know. */
  permission: toolPermissionRule.optional().catch(undefined),
})
export type ToolInfo = z.output<typeof toolInfo>

export const toolPermission = z.object({ toolName: z.string(), permission: toolPermissionRule })
export type ToolPermission = z.output<typeof toolPermission>

/** Content is checked only loosely here: MCP apps check it by their own protocol. */
export const toolCallResult = z.object({
  content: z.array(z.looseObject({ type: z.string() })).default([]),
  isError: z.boolean().default(false),
  structuredContent: z.unknown().optional(),
  _meta: jsonMap.optional(),
})
export type ToolCallResult = z.output<typeof toolCallResult>

/** Only the first object in `contents` is used. */
export const resourceReadResult = z.object({ contents: z.array(z.unknown()) })
export type ResourceReadResult = z.output<typeof resourceReadResult>

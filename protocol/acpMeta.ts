import { z } from 'zod'
import { jsonMap, textMap } from './kinds'
import { wireExtensionConfig } from './records/extensions'
import { recipe } from './records/recipes'

// The product's own members under `_meta` of standard messages. Other programs may fill `_meta`
// too, so reading never fails: malformed members count as absent.

const lenient = <Schema extends z.ZodType>(schema: Schema) => schema.optional().catch(undefined)

/** Builds each schema only once: that takes far longer than reading a chunk with it. */
const reader = <Shape extends z.core.$ZodLooseShape>(shape: Shape) => {
  const record = z.object(shape)
  return (meta: unknown): Partial<z.output<z.ZodObject<Shape>>> => record.safeParse(meta).data ?? {}
}

const text = lenient(z.string())
const number = lenient(z.number())
const flag = lenient(z.boolean())
/** A flag that is either true or absent. */
const mark = lenient(z.literal(true))

const readQemMember = reader({ qem: lenient(jsonMap) })

const readUpdateMembers = reader({
  created: number,
  messageId: text,
  outputTokenLimitReached: mark,
  fallbackContent: mark,
  steer: mark,
  /** The model that was requested and the one that answered. */
  inference: lenient(z.object({ provider: text, requestedModel: text, resolvedModel: text })),
  toolCall: lenient(z.object({ toolName: text, extensionName: text })),
  mcpApp: lenient(
    z.object({
      resourceUri: z.string(),
      extensionName: text,
      toolName: text,
      toolNameIsActual: flag,
    }),
  ),
  /** Null when no turn runs. */
  activeRunId: lenient(z.string().nullable()),
  queuedSteer: lenient(z.object({ messageId: z.string() })),
})
export type UpdateMeta = ReturnType<typeof readUpdateMembers>

/** Reads `_meta.qem` of chunks, tool calls and session information. */
export const readUpdateMeta = (meta: unknown): UpdateMeta =>
  readUpdateMembers(readQemMember(meta).qem)

const toolNotification = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('message'),
    params: z.object({ level: z.string(), logger: text, data: z.unknown() }),
  }),
  z.object({
    type: z.literal('progress'),
    params: z.object({
      progressToken: z.union([z.string(), z.number()]),
      progress: z.number(),
      total: number,
      message: text,
    }),
  }),
  z.object({ type: z.literal('platform_event'), params: jsonMap }),
  z.object({
    type: z.literal('live_output'),
    params: z.object({
      sequence: z.number(),
      chunks: z.array(z.object({ stream: z.enum(['stdout', 'stderr']), output: z.string() })),
      truncated: z.boolean(),
    }),
  }),
])
export type ToolNotification = z.output<typeof toolNotification>

const readNotificationMember = reader({ toolNotification: lenient(toolNotification) })

/** Reads the notification that a running tool sent with a `tool_call_update`. */
export const readToolNotification = (meta: unknown): ToolNotification | undefined =>
  readNotificationMember(meta).toolNotification

/** `_meta` of a session, as lists and `session/info` give it. */
export const readSessionMeta = reader({
  createdAt: text,
  lastMessageAt: text,
  messageCount: number,
  archivedAt: text,
  projectId: text,
  providerId: text,
  modelId: text,
  userSetName: flag,
  lastMessageSnippet: text,
  sessionType: text,
  hasRecipe: flag,
  isRunning: flag,
})

const extensionLoadResult = z.object({
  name: z.string(),
  success: z.boolean(),
  skipped: flag,
  error: text,
})
export type ExtensionLoadResult = z.output<typeof extensionLoadResult>

/** `_meta` of the answers to `session/new` and `session/load`. */
export const readLoadedSessionMeta = reader({
  recipe: lenient(recipe),
  userRecipeValues: lenient(textMap),
  extensionResults: lenient(z.array(extensionLoadResult)),
  workingDir: text,
})
export type LoadedSessionMeta = ReturnType<typeof readLoadedSessionMeta>

/**
 * `_meta` of `session/new`. Without `enabledExtensions` the session gets the configured extensions,
 * with an empty list none.
 */
export const readNewSessionMeta = reader({
  client: text,
  enabledExtensions: lenient(z.array(wireExtensionConfig)),
  recipeId: text,
  recipeDeeplink: text,
  recipeParameterScopeId: text,
})
export type NewSessionMeta = ReturnType<typeof readNewSessionMeta>

/** `_meta` of `session/list`. */
export const readListSessionsMeta = reader({ types: lenient(z.array(z.string())), query: text })
export type ListSessionsMeta = ReturnType<typeof readListSessionsMeta>

/** `_meta` of `session/fork`: only messages created before this time (Unix seconds) are kept. */
export const readForkSessionMeta = reader({ conversationBefore: number })
export type ForkSessionMeta = ReturnType<typeof readForkSessionMeta>

/** Features that the agent offers at `initialize`: a member's presence counts, not its value. */
export const readAgentCapabilities = (meta: unknown) => {
  const { qem = {} } = readQemMember(meta)
  return {
    localInference: 'localInference' in qem,
    recipeParameterScopes: 'recipeParameterScopes' in qem,
  }
}

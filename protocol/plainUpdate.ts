import type { SessionNotification } from '@agentclientprotocol/sdk/unstable'
import { z } from 'zod'
import { jsonMap } from './kinds'

// Fast schemas for the kinds of `session/update` that long histories consist of. The protocol
// library knows every kind, but validates updates one at a time, with event-loop turns in between.
// Updates with any other member fail here and are left to the library.

const _meta = jsonMap.nullish()
const text = z.strictObject({ type: z.literal('text'), text: z.string(), _meta })

const callMembers = {
  name: z.string().nullish(),
  kind: z
    .enum([
      'read',
      'edit',
      'delete',
      'move',
      'search',
      'execute',
      'think',
      'fetch',
      'switch_mode',
      'other',
    ])
    .optional(),
  status: z.enum(['pending', 'in_progress', 'completed', 'failed']).optional(),
  content: z.array(z.strictObject({ type: z.literal('content'), content: text })).optional(),
  locations: z
    .array(z.strictObject({ path: z.string(), line: z.int().nonnegative().nullish() }))
    .optional(),
  rawInput: z.unknown().optional(),
  rawOutput: z.unknown().optional(),
  _meta,
}

export const plainSessionUpdate = z.strictObject({
  sessionId: z.string(),
  update: z.discriminatedUnion('sessionUpdate', [
    z.strictObject({
      sessionUpdate: z.enum(['user_message_chunk', 'agent_message_chunk', 'agent_thought_chunk']),
      messageId: z.string().nullish(),
      content: text,
      _meta,
    }),
    z.strictObject({
      sessionUpdate: z.literal('tool_call'),
      toolCallId: z.string(),
      title: z.string(),
      ...callMembers,
    }),
    z.strictObject({
      sessionUpdate: z.literal('tool_call_update'),
      toolCallId: z.string(),
      title: z.string().nullish(),
      ...callMembers,
    }),
  ]),
}) satisfies z.ZodType<SessionNotification>

import { z } from 'zod'
import { count, jsonMap } from '../kinds'

export const sessionInfo = z.object({
  sessionId: z.string(),
  cwd: z.string(),
  additionalDirectories: z.array(z.string()).optional(),
  title: z.string().nullish(),
  updatedAt: z.string().nullish(),
  _meta: jsonMap.nullish(),
})
export type SessionInfo = z.output<typeof sessionInfo>

export const sessionImportResult = z.object({
  sessionId: z.string(),
  title: z.string().nullish(),
  updatedAt: z.string().nullish(),
  messageCount: count,
})
export type SessionImportResult = z.output<typeof sessionImportResult>

/** One item of a message that is sent into a running turn. */
export const steerContent = z.discriminatedUnion('type', [
  z.object({ type: z.literal('text'), text: z.string() }),
  z.object({
    type: z.literal('image'),
    data: z.string(),
    mimeType: z.string(),
    annotations: jsonMap.nullish(),
    _meta: jsonMap.nullish(),
  }),
])
export type SteerContent = z.output<typeof steerContent>

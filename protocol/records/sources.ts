import { z } from 'zod'
import { jsonMap } from '../kinds'

/** Skills, recipes, agents and projects that are kept as files. */
export const sourceType = z.enum([
  'skill',
  'builtinSkill',
  'recipe',
  'subrecipe',
  'agent',
  'project',
])
export type SourceType = z.output<typeof sourceType>

/** Where a created or imported source is written. */
export const sourceTarget = z.discriminatedUnion('scope', [
  z.object({ scope: z.literal('global') }),
  z.object({ scope: z.literal('projectDir'), projectDir: z.string() }),
  z.object({ scope: z.literal('projectId'), projectId: z.string() }),
])
export type SourceTarget = z.output<typeof sourceTarget>

export const source = z.object({
  type: sourceType,
  name: z.string(),
  description: z.string(),
  content: z.string(),
  path: z.string(),
  global: z.boolean(),
  writable: z.boolean().default(false),
  supportingFiles: z.array(z.string()).optional(),
  properties: jsonMap.optional(),
})
export type Source = z.output<typeof source>

export const agentMention = z.object({
  name: z.string(),
  description: z.string(),
  sourceType,
  sourcePath: z.string().nullish(),
  /** The text with which a prompt mentions the agent. */
  mention: z.string(),
})
export type AgentMention = z.output<typeof agentMention>

export const slashCommandInfo = z.object({
  name: z.string(),
  description: z.string(),
  input: z.object({ hint: z.string(), _meta: jsonMap.nullish() }).nullish(),
  _meta: jsonMap.nullish(),
})
export type SlashCommandInfo = z.output<typeof slashCommandInfo>

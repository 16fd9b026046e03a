/*
 * Manages sources and lists the agent mentions and slash commands for a place. An existing source
 * is addressed by `type` and `path` together, while create and import take a `target` instead.
 * Import can yield several sources, so it answers with a list.
 */
import { z } from 'zod'
import { jsonMap } from '../kinds'
import { method, nothing } from '../method'
import {
  agentMention,
  slashCommandInfo,
  source,
  sourceTarget,
  sourceType,
} from '../records/sources'

const sourceAddress = z.object({ type: sourceType, path: z.string() })
/**
 * A plain object rather than a schema, so that create and update can both spread it. All three
 * texts are required, so an update must also send those that stay the same.
 */
const sourceTexts = { name: z.string(), description: z.string(), content: z.string() }
const oneSource = z.object({ source })
const manySources = z.object({ sources: z.array(source) })
const place = z.object({ cwd: z.string().nullish(), sessionId: z.string().nullish() })

/**
 * An update accepts null for `properties`, while a create accepts only an object or no such
 * member.
 */
export const sourceMethods = {
  sourcesCreate: method(
    'sources/create',
    z.object({
      type: sourceType,
      ...sourceTexts,
      target: sourceTarget,
      properties: jsonMap.optional(),
    }),
    oneSource,
  ),
  sourcesList: method(
    'sources/list',
    z.object({
      type: sourceType.nullish(),
      projectDir: z.string().nullish(),
      includeProjectSources: z.boolean().default(false),
    }),
    manySources,
  ),
  sourcesUpdate: method(
    'sources/update',
    sourceAddress.extend({ ...sourceTexts, properties: jsonMap.nullish() }),
    oneSource,
  ),
  sourcesDelete: method('sources/delete', sourceAddress, nothing),
  sourcesExport: method(
    'sources/export',
    sourceAddress,
    z.object({ json: z.string(), filename: z.string() }),
  ),
  sourcesImport: method(
    'sources/import',
    z.object({ data: z.string(), target: sourceTarget }),
    manySources,
  ),
  agentMentionsList: method(
    'agent-mentions/list',
    place,
    z.object({ agents: z.array(agentMention) }),
  ),
  slashCommandsList: method(
    'slash-commands/list',
    place,
    z.object({ availableCommands: z.array(slashCommandInfo) }),
  ),
}

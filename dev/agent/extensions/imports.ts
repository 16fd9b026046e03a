import { homedir } from 'node:os'
import { join } from 'node:path'
import { parse } from 'yaml'
import { z } from 'zod'
import type { ImportApplyResult, ImportCandidate } from '../../../protocol/records/onboarding'
import { recipeExtension } from '../../../protocol/records/recipeExtensions'
import { configuration } from '../state/configuration'
import { readText } from '../state/files'
import { extensionKey } from './entries'

type Extensions = z.output<typeof recipeExtension>[]
type Import = ImportCandidate & { extensions: Extensions }

const claudeServers = z.object({
  mcpServers: z
    .record(
      z.string(),
      z.object({
        command: z.string(),
        args: z.array(z.string()).default([]),
        env: z.record(z.string(), z.string()).default({}),
      }),
    )
    .default({}),
})
const olderConfig = z.object({ extensions: z.record(z.string(), recipeExtension).default({}) })

const noCounts = {
  providers: 0,
  extensions: 0,
  sessions: 0,
  skills: 0,
  projects: 0,
  preferences: 0,
}

const claudeFolder = process.platform === 'darwin' ? 'Library/Application Support' : '.config'

/** Programs whose extensions can be imported. The YAML parser reads their JSON files too. */
const sources: (Pick<ImportCandidate, 'sourceKind' | 'displayName' | 'path'> & {
  read: (stored: unknown) => Extensions
})[] = [
  {
    sourceKind: 'claude_desktop',
    displayName: 'Claude Desktop',
    path: join(homedir(), claudeFolder, 'Claude', 'claude_desktop_config.json'),
    read: (stored) =>
      Object.entries(claudeServers.parse(stored).mcpServers).map(
        ([name, { command, args, env }]) => ({
          type: 'stdio',
          name,
          cmd: command,
          args,
          envs: env,
        }),
      ),
  },
  {
    sourceKind: 'qem_config',
    displayName: 'An older Qem',
    path: join(homedir(), '.qcli', 'qem', 'config.yaml'),
    read: (stored) => Object.values(olderConfig.parse(stored).extensions),
  },
]

export function findImports(): Import[] {
  return sources.flatMap(({ read, ...source }): Import[] => {
    const text = readText(source.path)
    if (text === undefined) return []
    const candidate = { ...source, id: source.sourceKind }
    try {
      const extensions = read(parse(text))
      const counts = { ...noCounts, extensions: extensions.length }
      return [{ ...candidate, counts, warnings: [], extensions }]
    } catch {
      const warnings = [`${source.path} can't be read`]
      return [{ ...candidate, counts: noCounts, warnings, extensions: [] }]
    }
  })
}

/** Adds the chosen extensions. Existing entries with the same name stay as they are. */
export function applyImport(ids: string[], enabled: boolean): ImportApplyResult {
  const extensions = findImports().flatMap(({ id, extensions }) =>
    ids.includes(id) ? extensions : [],
  )
  return configuration.change((config) => {
    const added = extensions.filter(({ name }) => !(extensionKey(name) in config.extensions))
    for (const extension of added) {
      config.extensions[extensionKey(extension.name)] = { enabled, ...extension }
    }
    const skipped = extensions.length - added.length
    return {
      imported: { ...noCounts, extensions: added.length },
      skipped: { ...noCounts, extensions: skipped },
      warnings: [],
    }
  })
}

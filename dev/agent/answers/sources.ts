import { dirname } from 'node:path'
import { z } from 'zod'
import { jsonMap } from '../../../protocol/kinds'
import type { Source, SourceTarget, SourceType } from '../../../protocol/records/sources'
import { sourceType } from '../../../protocol/records/sources'
import { builtinSkills } from '../sources/builtin'
import {
  createSource,
  deleteSource,
  globalBase,
  listSources,
  projectBase,
  readSource,
  storedTypes,
  writeSource,
} from '../sources/files'
import { configuration } from '../state/configuration'
import { slug } from '../state/files'
import type { Answers } from './answers'

type Names = Extract<keyof Answers, `sources${string}`> | 'agentMentionsList' | 'slashCommandsList'

const exportedSource = z.object({
  type: sourceType,
  name: z.string(),
  description: z.string(),
  content: z.string(),
  properties: jsonMap.optional(),
})

function baseOf(target: SourceTarget): string {
  if (target.scope === 'global') return globalBase
  if (target.scope === 'projectDir') return projectBase(target.projectDir)
  const project = listSources('project').find(({ name }) => slug(name) === slug(target.projectId))
  if (!project) throw new Error(`There is no project ${target.projectId}`)
  return dirname(project.path)
}

function sourcesOf(type: SourceType, projectDir?: string | null): Source[] {
  if (type === 'builtinSkill') return builtinSkills
  return storedTypes.includes(type) ? listSources(type, projectDir) : []
}

export const sourceAnswers: Pick<Answers, Names> = {
  sourcesCreate: ({ type, target, ...texts }) => ({
    source: createSource(type, baseOf(target), texts),
  }),
  sourcesList: ({ type, projectDir }) => {
    const types: SourceType[] = type ? [type] : ['builtinSkill', ...storedTypes]
    return { sources: types.flatMap((type) => sourcesOf(type, projectDir)) }
  },
  sourcesUpdate: ({ type, path, properties, ...texts }) => {
    readSource(type, path)
    return { source: writeSource(type, path, { ...texts, properties: properties ?? undefined }) }
  },
  sourcesDelete: ({ type, path }) => deleteSource(type, path),
  sourcesExport: ({ type, path }) => {
    const source = exportedSource.parse(readSource(type, path))
    return { json: JSON.stringify(source, null, 2), filename: `${slug(source.name)}.${type}.json` }
  },
  sourcesImport: ({ data, target }) => {
    const { type, ...texts } = exportedSource.parse(JSON.parse(data))
    return { sources: [createSource(type, baseOf(target), texts)] }
  },
  agentMentionsList: ({ cwd }) => ({
    agents: listSources('agent', cwd).map(({ name, description, path }) => ({
      name,
      description,
      sourceType: 'agent',
      sourcePath: path,
      mention: `@${slug(name)}`,
    })),
  }),
  slashCommandsList: ({ cwd }) => ({
    availableCommands: [
      {
        name: 'compact',
        description: 'Compact the conversation',
        _meta: { commandType: 'Builtin' },
      },
      ...Object.entries(configuration.read().slash_commands).map(([name, sourcePath]) => ({
        name,
        description: 'Run a recipe',
        _meta: { commandType: 'Recipe', sourcePath },
      })),
      ...[...builtinSkills, ...listSources('skill', cwd)].map(({ name, description }) => ({
        name,
        description,
        _meta: { commandType: 'Skill' },
      })),
    ],
  }),
}

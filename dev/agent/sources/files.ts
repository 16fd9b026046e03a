import { rmSync } from 'node:fs'
import { homedir } from 'node:os'
import { basename, dirname, join, resolve, sep } from 'node:path'
import { parse, stringify } from 'yaml'
import { z } from 'zod'
import { jsonMap } from '../../../protocol/kinds'
import type { Source, SourceType } from '../../../protocol/records/sources'
import { namesIn, readText, slug, writeText } from '../state/files'
import { configFolder } from '../state/folders'

/** Each source is a folder with a Markdown file that starts with a name and a description. */
const places: Partial<Record<SourceType, { folder: string; file: string }>> = {
  skill: { folder: 'skills', file: 'SKILL.md' },
  agent: { folder: 'agents', file: 'AGENT.md' },
  project: { folder: 'projects', file: 'PROJECT.md' },
  subrecipe: { folder: 'subrecipes', file: 'RECIPE.md' },
}
export const storedTypes = Object.keys(places) as SourceType[]

const frontMatter = z.looseObject({
  name: z.string().optional(),
  description: z.string().default(''),
  properties: jsonMap.optional(),
})

type SourceTexts = Pick<Source, 'name' | 'description' | 'content' | 'properties'>

const placeOf = (type: SourceType) => {
  const place = places[type]
  if (!place) throw new Error(`Sources of type ${type} can't be written here`)
  return place
}

export const globalBase = configFolder
const sharedBase = join(homedir(), '.config', 'agents')
export const projectBase = (projectDir: string) => join(projectDir, '.qem')

export function listSources(type: SourceType, projectDir?: string | null): Source[] {
  const bases = [globalBase, sharedBase, ...(projectDir ? [projectBase(projectDir)] : [])]
  const { folder, file } = placeOf(type)
  return bases.flatMap((base) =>
    namesIn(join(base, folder)).flatMap((name) => {
      const path = join(base, folder, name, file)
      const text = readText(path)
      return text === undefined ? [] : [toSource(type, path, text)]
    }),
  )
}

export function readSource(type: SourceType, path: string): Source {
  const text = readText(checkedPath(type, path))
  if (text === undefined) throw new Error(`There is no ${type} at ${path}`)
  return toSource(type, path, text)
}

export function createSource(type: SourceType, base: string, texts: SourceTexts): Source {
  const { folder, file } = placeOf(type)
  const name = slug(texts.name)
  if (!name) throw new Error('The name needs a letter or a digit')
  const path = join(base, folder, name, file)
  if (readText(path) !== undefined)
    throw new Error(`A ${type} named "${texts.name}" exists already`)
  return writeSource(type, path, texts)
}

export function writeSource(type: SourceType, path: string, texts: SourceTexts): Source {
  const { content, ...head } = texts
  const text = `---\n${stringify(head)}---\n${content}`
  writeText(checkedPath(type, path), text)
  return toSource(type, path, text)
}

export function deleteSource(type: SourceType, path: string): void {
  readSource(type, path)
  rmSync(dirname(path), { recursive: true })
}

/** Rejects paths that aren't source files, because the path comes from a window. */
function checkedPath(type: SourceType, path: string): string {
  const place = placeOf(type)
  const [folder, name, file] = path.split(sep).slice(-3)
  const fits = path === resolve(path) && folder === place.folder && name && file === place.file
  if (!fits) throw new Error(`${path} is no ${type}`)
  return path
}

function toSource(type: SourceType, path: string, text: string): Source {
  const [, head = '', body] = /^---\r?\n([\s\S]*?)\r?\n---(?:\r?\n|$)([\s\S]*)$/.exec(text) ?? []
  const { name, description, properties } = frontMatter.parse(parse(head) ?? {})
  const folder = dirname(path)
  const others = namesIn(folder).filter((entry) => entry !== basename(path))
  return {
    type,
    name: name ?? basename(folder),
    description,
    content: body ?? text,
    path,
    global: path.startsWith(globalBase) || path.startsWith(sharedBase),
    writable: true,
    supportingFiles: others.map((entry) => join(folder, entry)),
    properties,
  }
}

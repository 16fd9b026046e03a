import type { Source } from '../../../protocol/records/sources'
import { askBackend } from '../../core/acp/askBackend'
import { createSharedRequests } from '../../core/sharedRequests'
import type { SkillTexts } from './parseSkillMarkdown'

const skillRequests = createSharedRequests<Source[]>()
const byName = new Intl.Collator(undefined, { sensitivity: 'base' })

/** Skills that are available in a project folder. */
export const listSkillSources = (projectDir: string): Promise<Source[]> =>
  skillRequests.join(projectDir, () =>
    askBackend('Failed to load skills', async (qem) => {
      const answers = await Promise.all([
        qem.sourcesList_unstable({ type: 'skill', projectDir }),
        qem.sourcesList_unstable({ type: 'builtinSkill', projectDir }),
      ])
      return answers
        .flatMap(({ sources }) => sources)
        .sort((a, b) => byName.compare(a.name, b.name) || a.path.localeCompare(b.path))
    }),
  )

const addSkills: typeof askBackend = async (fallback, ask) => {
  const answer = await askBackend(fallback, ask)
  skillRequests.forget()
  return answer
}

const globalTarget = { scope: 'global' } as const

export const createSkill = (texts: SkillTexts): Promise<Source> =>
  addSkills('Failed to import skill', async (qem) => {
    return (await qem.sourcesCreate_unstable({ type: 'skill', ...texts, target: globalTarget }))
      .source
  })

/** Imports skills from an exported JSON file. */
export const importSkills = (data: string): Promise<Source[]> =>
  addSkills('Failed to import skill', async (qem) => {
    return (await qem.sourcesImport_unstable({ data, target: globalTarget })).sources
  })

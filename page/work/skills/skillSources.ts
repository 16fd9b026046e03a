import type { Source } from '../../../protocol/records/sources'
import { askBackend } from '../../core/acp/askBackend'
import { createSharedRequests } from '../../core/sharedRequests'
import type { SkillTexts } from './parseSkillMarkdown'

const lists = createSharedRequests<Source[]>()
const byName = new Intl.Collator(undefined, { sensitivity: 'base' })

/** The skills that the agent finds for a folder. */
export const listSkillSources = (projectDir: string): Promise<Source[]> =>
  lists.join(projectDir, () =>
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

const add: typeof askBackend = async (fallback, ask) => {
  const answer = await askBackend(fallback, ask)
  lists.forget()
  return answer
}

const everywhere = { scope: 'global' } as const

export const createSkill = (texts: SkillTexts): Promise<Source> =>
  add('Failed to import skill', async (qem) => {
    return (await qem.sourcesCreate_unstable({ type: 'skill', ...texts, target: everywhere }))
      .source
  })

/** Takes in what a backend has exported. */
export const importSkills = (data: string): Promise<Source[]> =>
  add('Failed to import skill', async (qem) => {
    return (await qem.sourcesImport_unstable({ data, target: everywhere })).sources
  })

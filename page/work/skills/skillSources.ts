/*
 * Lists the skills of a project folder and adds new ones through the backend. Listings go through
 * requests shared under the folder's path. Both ways of adding go through `addSkills`, which
 * forgets those requests once the backend has accepted the change.
 */
import type { Source, SourceTarget } from '../../../protocol/records/sources'
import { askBackend } from '../../core/acp/askBackend'
import { createSharedRequests } from '../../core/sharedRequests'
import { compareSkills } from './arrangeSkills'
import type { SkillTexts } from './parseSkillMarkdown'

const skillRequests = createSharedRequests<Source[]>()

/** Skills that are available in a project folder. */
export const listSkillSources = (projectDir: string): Promise<Source[]> =>
  skillRequests.join(projectDir, () =>
    askBackend('Failed to load skills', async (qem) => {
      // Both kinds are requested at the same time, and if either request fails, the whole listing
      // fails.
      const answers = await Promise.all([
        qem.sourcesList_unstable({ type: 'skill', projectDir }),
        qem.sourcesList_unstable({ type: 'builtinSkill', projectDir }),
      ])
      // `flatMap` builds a new array, so sorting in place leaves the answers untouched.
      return answers.flatMap(({ sources }) => sources).sort(compareSkills)
    }),
  )

/**
 * Has the signature of `askBackend`, so callers use it in the same way.
 */
const addSkills: typeof askBackend = async (fallback, ask) => {
  const answer = await askBackend(fallback, ask)
  // Reached only on success: a rejected request leaves the function on the line above and keeps
  // the shared requests.
  skillRequests.forget()
  return answer
}

export const createSkill = (texts: SkillTexts, target: SourceTarget): Promise<Source> =>
  addSkills('Failed to import skill', async (qem) => {
    return (await qem.sourcesCreate_unstable({ type: 'skill', ...texts, target })).source
  })

/** Imports skills from an exported JSON file. */
export const importSkills = (data: string, target: SourceTarget): Promise<Source[]> =>
  addSkills('Failed to import skill', async (qem) => {
    return (await qem.sourcesImport_unstable({ data, target })).sources
  })

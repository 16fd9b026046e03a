import type { IntlShape } from 'react-intl'
import type { Source } from '../../../protocol/records/sources'
import type { AqoSkill } from '../../core/aqo/marketCatalog'
import { type HoxToolGroup, hoxToolGroups } from '../../core/hox/toolGroups'
import { foldCase } from '../../ui/foldCase'

const names = new Intl.Collator(undefined, { sensitivity: 'base' })

/** Sort order of installed skills: by name, then by path. */
export const compareSkills = (one: Source, other: Source): number =>
  names.compare(one.name, other.name) || one.path.localeCompare(other.path)

export interface KnownSkills {
  installed: readonly Source[]
  /** Skills that run on the user's platform. */
  onServer: readonly AqoSkill[]
  hasHoxTools: boolean
}

interface FoundSkills extends Omit<KnownSkills, 'hasHoxTools'> {
  hoxTools: readonly HoxToolGroup[]
}

/** Filters the skills of all sources by a search term. An empty term matches everything. */
export function filterSkills(
  { installed, onServer, hasHoxTools }: KnownSkills,
  searchTerm: string,
  { formatMessage }: IntlShape,
): FoundSkills {
  const term = foldCase(searchTerm)
  const matches = (texts: readonly string[]) => texts.some((text) => foldCase(text).includes(term))
  return {
    installed: installed.filter(({ name, description }) => matches([name, description])),
    onServer: onServer.filter(({ name, desc }) => matches([name, desc])),
    hoxTools: hoxToolGroups.filter(
      ({ slug, label, tools }) => hasHoxTools && matches([slug, formatMessage(label), ...tools]),
    ),
  }
}

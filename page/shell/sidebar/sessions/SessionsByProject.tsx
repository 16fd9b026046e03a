import type { ReactNode } from 'react'
import { SectionHeader } from '../SectionHeader'
import { useOpenSections } from '../useOpenSections'
import type { SessionGroup } from './groupAndSortSessions'
import type { SessionList } from './limitAndMergeSessions'
import type { NavSession } from './navSession'

interface Props {
  groups: readonly SessionGroup[]
  /** The sessions that match the search. */
  shown: SessionList
  isSearching: boolean
  renderRow: (session: NavSession) => ReactNode
}

/** Sessions grouped by project. A single group has no heading. */
export function SessionsByProject({ groups, shown, isSearching, renderRow }: Props) {
  const { isOpen, toggle } = useOpenSections(isSearching)

  if (groups.length <= 1) return shown.map(renderRow)
  return groups.map(({ path, label, sessions }) => {
    const members = sessions.filter((session) => shown.includes(session))
    if (members.length === 0) return null
    return (
      <div key={path} className="mb-1">
        <SectionHeader
          open={isOpen(path)}
          onClick={() => toggle(path)}
          title={path.startsWith('\0') ? label : path}
        >
          <span className="truncate">{label}</span>
        </SectionHeader>
        {isOpen(path) && members.map(renderRow)}
      </div>
    )
  })
}

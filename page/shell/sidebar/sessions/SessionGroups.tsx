import { type ReactNode, useState } from 'react'
import { SectionHeader } from '../SectionHeader'
import type { SessionGroup } from './groupSessions'
import type { NavSession } from './navSession'
import type { SessionList } from './sessionList'

interface Props {
  groups: readonly SessionGroup[]
  /** Those of their sessions that a search leaves. */
  shown: SessionList
  /** A search shows what it has found, also in groups that are closed otherwise. */
  isSearching: boolean
  renderRow: (session: NavSession) => ReactNode
}

/** The sessions under their projects; those of a single project need no heading. */
export function SessionGroups({ groups, shown, isSearching, renderRow }: Props) {
  const [collapsed, setCollapsed] = useState<readonly string[]>([])

  if (groups.length <= 1) return shown.map(renderRow)
  return groups.map(({ path, label, sessions }) => {
    const members = sessions.filter((session) => shown.includes(session))
    if (members.length === 0) return null
    const isOpen = isSearching || !collapsed.includes(path)
    const toggle = () =>
      setCollapsed(isOpen ? [...collapsed, path] : collapsed.filter((other) => other !== path))
    return (
      <div key={path} className="mb-1">
        <SectionHeader open={isOpen} onClick={toggle} title={path.startsWith('\0') ? label : path}>
          <span className="truncate">{label}</span>
        </SectionHeader>
        {isOpen && members.map(renderRow)}
      </div>
    )
  })
}

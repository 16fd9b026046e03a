import { useEffect, useState } from 'react'
import { useNavigationContext } from '../navigation/NavigationProvider'
import { useAqoSections } from './aqo/useAqoSections'
import { PanelContent } from './PanelContent'
import { createSessionStatuses } from './sessions/sessionStatuses'
import { useRecentSessions } from './sessions/useRecentSessions'

interface Props {
  className?: string
  /** The session that holds the running live voice. */
  activeLiveVoiceSessionId?: string
  /** Another screen has taken the sidebar's place. */
  isCovered?: boolean
}

/** The content of the sidebar. While nobody can see it, it keeps its lists and goes on listening. */
export function NavigationPanel({ isCovered = false, ...rest }: Props) {
  const { isNavExpanded } = useNavigationContext()
  const recent = useRecentSessions()
  const aqo = useAqoSections(isNavExpanded && !isCovered)
  const [statuses] = useState(createSessionStatuses)

  useEffect(statuses.follow, [])
  useEffect(() => statuses.setOpen(recent.activeSessionId), [statuses, recent.activeSessionId])

  return isCovered ? null : <PanelContent aqo={aqo} recent={recent} statuses={statuses} {...rest} />
}

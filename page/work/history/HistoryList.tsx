import { LoaderCircle } from 'lucide-react'
import { startTransition, useEffect, useMemo, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { dayKey } from '../../core/localTime'
import { duplicateNameRanks } from '../../core/session/duplicateNameRanks'
import type { SessionListItem } from '../../core/session/sessionList'
import { PageContent } from '../../ui/PageShell'
import type { ScrollAreaHandle } from '../../ui/ScrollArea'
import { groupSessionsByDate } from './groupSessionsByDate'
import { sessionsMessages as messages } from './messages'
import { ScheduledJobs } from './ScheduledJobs'

import { type CardsProps, SessionGroups } from './SessionGroups'

const initialGroupCount = 15
const addedGroupCount = 5
/** Distance from the end of the list, in pixels, at which more days are rendered. */
const loadMoreDistance = 200

interface Props extends Omit<CardsProps, 'nameRanks'> {
  sessions: readonly SessionListItem[]
  /** Search results are all shown at once, with scheduled runs among them. */
  isSearch: boolean
  isLoadingMore: boolean
}

export function HistoryList({ sessions, isSearch, isLoadingMore, ...cards }: Props) {
  const { formatMessage } = useIntl()
  const [groupCount, setGroupCount] = useState(initialGroupCount)
  const scheduled = useMemo(
    () => (isSearch ? [] : sessions.filter(({ sessionType }) => sessionType === 'scheduled')),
    [sessions, isSearch],
  )
  const today = dayKey(new Date())
  const groups = useMemo(() => {
    const set = new Set(scheduled)
    const others = sessions.filter((session) => !set.has(session))
    return groupSessionsByDate(others, new Date(`${today}T12:00`))
  }, [sessions, scheduled, today])
  const nameRanks = useMemo(() => duplicateNameRanks(sessions), [sessions])
  const shownGroups = isSearch ? groups : groups.slice(0, groupCount)
  const areAllShown = shownGroups.length === groups.length

  function showMore({ scrollHeight, scrollTop, clientHeight }: HTMLElement) {
    if (areAllShown || scrollHeight - scrollTop - clientHeight >= loadMoreDistance) return
    startTransition(() => setGroupCount(groupCount + addedGroupCount))
  }

  const scroller = useRef<ScrollAreaHandle>(null)
  // Fills the window first: a list that is too short to scroll would never load more.
  useEffect(() => {
    const view = scroller.current?.viewportRef.current
    if (view && view.clientHeight > 0) showMore(view)
  })

  return (
    <PageContent ref={scroller} handleScroll={showMore}>
      <SessionGroups {...cards} groups={shownGroups} nameRanks={nameRanks} />
      {areAllShown && scheduled.length > 0 && (
        <ScheduledJobs {...cards} sessions={scheduled} nameRanks={nameRanks} />
      )}
      {isLoadingMore && (
        <p
          role="status"
          className="flex items-center justify-center gap-2 py-4 text-sm text-text-quiet"
        >
          <LoaderCircle className="size-4 animate-spin" />
          {formatMessage(messages.loadingMore)}
        </p>
      )}
    </PageContent>
  )
}

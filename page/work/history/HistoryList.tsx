import { LoaderCircle } from 'lucide-react'
import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { useToday } from '../../core/hooks/useToday'
import { duplicateNameRanks } from '../../core/session/duplicateNameRanks'
import type { SessionListItem } from '../../core/session/sessionList'
import { PageContent } from '../../ui/PageShell'
import { groupSessionsByDate } from './groupSessionsByDate'
import { sessionsMessages as messages } from './messages'
import { ScheduledJobs } from './ScheduledJobs'
import { type CardsProps, SessionsByDay } from './SessionsByDay'
import { useShownDays } from './useShownDays'

interface Props extends Omit<CardsProps, 'nameRanks'> {
  sessions: readonly SessionListItem[]
  /** Search results are all shown at once, with scheduled runs among them. */
  isSearch: boolean
  isLoadingMore: boolean
}

export function HistoryList({ sessions, isSearch, isLoadingMore, ...cards }: Props) {
  const { formatMessage } = useIntl()
  const scheduled = useMemo(
    () => (isSearch ? [] : sessions.filter(({ sessionType }) => sessionType === 'scheduled')),
    [sessions, isSearch],
  )
  /** Changes with the day, and with the time zone. */
  const noon = Date.parse(`${useToday()}T12:00`)
  const days = useMemo(() => {
    const set = new Set(scheduled)
    const others = sessions.filter((session) => !set.has(session))
    return groupSessionsByDate(others, new Date(noon))
  }, [sessions, scheduled, noon])
  const nameRanks = useMemo(() => duplicateNameRanks(sessions), [sessions])
  const { shownDays, areAllShown, scroller, showMore } = useShownDays(days, isSearch)

  return (
    <PageContent ref={scroller} handleScroll={showMore}>
      <SessionsByDay {...cards} groups={shownDays} nameRanks={nameRanks} />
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

import { useSearchParams } from 'react-router'
import { ColabCalendar } from '../../teamchat/calendar/ColabCalendar'

/** The calendar has a window of its own, so closing the calendar closes the window. */
export function CollabCalendarRoute() {
  const [query] = useSearchParams()
  return (
    <ColabCalendar
      convId={query.get('conv') ?? ''}
      title={query.get('title') ?? undefined}
      onClose={() => hostBridge.closeWindow()}
    />
  )
}

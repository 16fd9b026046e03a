import { useSearchParams } from 'react-router'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { ColabCalendar } from '../../teamchat/calendar/ColabCalendar'

/** The calendar has a window of its own, so closing the calendar closes the window. */
export function CollabCalendarRoute() {
  const [query] = useSearchParams()
  const status = useAqoStatus()
  if (!status) return null
  return (
    <ColabCalendar
      // A `key` for each user, so that nothing loaded for one is shown to the next.
      key={status.user?.id}
      convId={query.get('conv') ?? ''}
      title={query.get('title') ?? undefined}
      onClose={() => hostBridge.closeWindow()}
    />
  )
}

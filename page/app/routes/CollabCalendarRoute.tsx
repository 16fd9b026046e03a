import { useSearchParams } from 'react-router'
import { ColabCalendar } from '../../teamchat/calendar/ColabCalendar'

/** Fills a window of its own, which goes with it. */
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

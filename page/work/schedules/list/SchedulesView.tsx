import { useEffect, useState } from 'react'
import { ScheduleDetailView } from '../detail/ScheduleDetailView'
import { useScheduleList } from '../useScheduleList'
import { ScheduleList } from './ScheduleList'

interface Props {
  /** Link to a recipe for which to create a schedule. */
  pendingScheduleDeepLink?: string
  /** Called once the link is handled, so that it isn't handled again when the user returns. */
  onDeepLinkTaken: () => void
}

/** Shows the list of schedules, or the details of one. */
export function SchedulesView(props: Props) {
  const schedules = useScheduleList()
  const { load } = schedules
  const [shown, setShown] = useState<{ id: string; isOpen: boolean }>()

  // Reloads on mount and when the user switches between list and details.
  useEffect(() => void load(), [load, shown])

  if (shown?.isOpen)
    return (
      <ScheduleDetailView
        scheduleId={shown.id}
        schedules={schedules}
        onNavigateBack={() => setShown({ id: shown.id, isOpen: false })}
      />
    )
  return (
    <ScheduleList
      {...props}
      schedules={schedules}
      lastOpenedId={shown?.id}
      onOpen={(id) => setShown({ id, isOpen: true })}
    />
  )
}

import { useEffect, useState } from 'react'
import { ScheduleDetailView } from '../detail/ScheduleDetailView'
import { useScheduleList } from '../useScheduleList'
import { ScheduleList } from './ScheduleList'

interface Props {
  /** A link to a recipe that is to be scheduled. */
  pendingScheduleDeepLink?: string
  /** Told once, so that the link isn't followed again when the user comes back. */
  onDeepLinkTaken: () => void
}

/** The recipes that run by themselves, or one of them with its runs. */
export function SchedulesView(props: Props) {
  const schedules = useScheduleList()
  const { load } = schedules
  const [shown, setShown] = useState<{ id: string; isOpen: boolean }>()

  // Each of the two screens begins with what is so now.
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
      leftId={shown?.id}
      onOpen={(id) => setShown({ id, isOpen: true })}
    />
  )
}

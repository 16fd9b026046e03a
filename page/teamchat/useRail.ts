import { useEffect, useState } from 'react'
import { AppEvents, onAppEvent } from '../core/chat/events'
import { useMediaQuery } from '../ui/useMediaQuery'

/** State of the group's rail: beside the messages, or a drawer over them in a narrow window. */
export function useRail() {
  const isNarrow = useMediaQuery('(max-width: 999px)')
  const [isDocked, setIsDocked] = useState(true)
  const [isDrawerOpen, setIsDrawerOpen] = useState(false)
  useEffect(
    () =>
      onAppEvent(AppEvents.TOGGLE_TEAM_CHAT_RAIL, () =>
        isNarrow ? setIsDrawerOpen((open) => !open) : setIsDocked((docked) => !docked),
      ),
    [isNarrow],
  )
  return {
    isDocked: isDocked && !isNarrow,
    isDrawerOpen: isDrawerOpen && isNarrow,
    closeDrawer: () => setIsDrawerOpen(false),
  }
}

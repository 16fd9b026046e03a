/*
 * Places the same rail either as a column beside the messages or, in a window up to 999 pixels
 * wide, as a modal drawer. One app event toggles whichever form fits the current width. The two
 * forms keep separate open states, so hiding the column doesn't affect the drawer. Changing form
 * mounts the rail anew.
 */
import { Dialog } from 'radix-ui'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { AppEvents, onAppEvent } from '../../core/appEvents'
import { useMediaQuery } from '../../ui/useMediaQuery'
import { colabMessages } from '../messages'
import { ColabRail, type ColabRailProps } from './ColabRail'

/** Shows the rail as a column of the screen, or as a drawer in a narrow window. */
export function RailPanel(rail: ColabRailProps) {
  const { isDocked, isDrawerOpen, closeDrawer } = useRailPlace()
  const title = useIntl().formatMessage(colabMessages.title)
  if (isDocked) {
    return (
      <aside
        aria-label={title}
        className="flex w-[225px] shrink-0 flex-col border-border-primary border-l [anchor-name:--team-chat-rail]"
      >
        <ColabRail {...rail} />
      </aside>
    )
  }
  // Also rendered in a wide window whose column is hidden; the dialog is closed then and shows
  // nothing. Radix reports Escape and clicks outside through `onOpenChange`, and only closing is
  // passed on.
  return (
    <Dialog.Root open={isDrawerOpen} onOpenChange={(open) => !open && closeDrawer()}>
      <Dialog.Portal>
        <Dialog.Overlay className="popup-backdrop fixed inset-0 z-40 bg-black/40" />
        <Dialog.Content
          aria-describedby={undefined}
          data-side="left"
          className="popup fixed inset-y-0 right-0 z-40 flex w-[280px] max-w-[86%] flex-col bg-background-primary shadow-lg outline-none"
        >
          <Dialog.Title className="sr-only">{title}</Dialog.Title>
          <ColabRail {...rail} />
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

/** The rail is beside the messages, or a drawer over them in a narrow window. */
function useRailPlace() {
  const isNarrow = useMediaQuery('(max-width: 999px)')
  // The column starts visible and the drawer closed, so a narrow window isn't covered at the
  // start.
  const [isDocked, setIsDocked] = useState(true)
  const [isDrawerOpen, setIsDrawerOpen] = useState(false)
  // Subscribes again when the width class changes; otherwise the handler would keep toggling the
  // form for the old width.
  useEffect(
    () =>
      onAppEvent(AppEvents.TOGGLE_TEAM_CHAT_RAIL, () =>
        isNarrow ? setIsDrawerOpen((open) => !open) : setIsDocked((docked) => !docked),
      ),
    [isNarrow],
  )
  // At most one of the two is true. A drawer left open at 900 pixels disappears at 1200 and is
  // back when the window narrows again.
  return {
    isDocked: isDocked && !isNarrow,
    isDrawerOpen: isDrawerOpen && isNarrow,
    closeDrawer: () => setIsDrawerOpen(false),
  }
}

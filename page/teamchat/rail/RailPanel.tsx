import { Dialog } from 'radix-ui'
import { useIntl } from 'react-intl'
import { colabMessages } from '../messages'
import { ColabRail, type ColabRailProps } from './ColabRail'

interface Props extends ColabRailProps {
  isDocked: boolean
  isDrawerOpen: boolean
  onCloseDrawer: () => void
}

/** Shows the rail as a column of the screen, or as a drawer in a narrow window. */
export function RailPanel({ isDocked, isDrawerOpen, onCloseDrawer, ...rail }: Props) {
  const title = useIntl().formatMessage(colabMessages.title)
  if (isDocked) {
    return (
      <aside
        aria-label={title}
        className="flex w-[225px] shrink-0 flex-col border-border-primary border-l"
      >
        <ColabRail {...rail} />
      </aside>
    )
  }
  return (
    <Dialog.Root open={isDrawerOpen} onOpenChange={(open) => !open && onCloseDrawer()}>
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

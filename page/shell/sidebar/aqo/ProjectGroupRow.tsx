import { Pin } from 'lucide-react'
import { memo, useId } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { ListButton } from '../ButtonList'
import { navMessages as messages, navigationPanelMessages } from '../messages'
import { Highlighted } from '../search/Highlighted'
import type { NavProjectGroup } from './navProjectGroup'
import { UnreadBadge } from './UnreadBadge'

interface Props {
  group: NavProjectGroup
  query: string
  /** Whether the team chat shows this group. */
  current: boolean
  onOpen: (groupId: string) => void
  onTogglePin: (group: NavProjectGroup) => void
}

export const ProjectGroupRow = memo(({ group, query, current, onOpen, onTogglePin }: Props) => {
  const { formatMessage } = useIntl()
  const nameId = useId()
  const unreadId = useId()
  const { id, name, customer, stageLabel, unread, pinned, systemPinned } = group
  const [pinLabel, pinTip] = systemPinned
    ? ['system pin', messages.pinSystem]
    : pinned
      ? ['unpin', messages.unpinGroup]
      : ['pin', messages.pinGroup]
  const isPinned = pinned || systemPinned

  return (
    <div
      className={cn(
        'group relative flex items-center gap-1.5 rounded-md px-2 py-1 transition-colors hover:bg-background-secondary',
        current && 'bg-background-secondary',
      )}
    >
      <ListButton
        data-testid={`nav-project-group-${id}`}
        aria-current={current ? 'page' : undefined}
        aria-describedby={unread > 0 ? unreadId : undefined}
        onClick={() => onOpen(id)}
        // `::after` covers the row, so that a click anywhere but on the pin opens the group.
        className="min-w-0 flex-1 cursor-pointer text-left after:absolute after:inset-0 after:rounded-md focus-visible:outline-none focus-visible:after:outline-2 focus-visible:after:outline-ring-info focus-visible:after:-outline-offset-2"
      >
        <span
          id={nameId}
          title={name}
          className={cn('block truncate text-sm', current && 'font-medium')}
        >
          <Highlighted text={name} query={query} />
        </span>
        {(customer || stageLabel) && (
          <span className="flex items-center gap-1.5 text-text-quiet text-xs">
            <span className="truncate" title={customer}>
              <Highlighted text={customer} query={query} />
            </span>
            {stageLabel && (
              <span
                data-testid={`nav-project-group-stage-${id}`}
                title={stageLabel}
                className="max-w-16 shrink-0 truncate rounded-sm border border-border-primary px-1 text-[10px]"
              >
                {stageLabel}
              </span>
            )}
          </span>
        )}
      </ListButton>
      <ListButton
        data-testid={`nav-project-group-pin-${id}`}
        title={formatMessage(pinTip)}
        aria-label={pinLabel}
        aria-describedby={nameId}
        onClick={() => onTogglePin(group)}
        className={cn(
          'relative shrink-0 cursor-pointer overflow-hidden rounded-sm py-0.5',
          isPinned
            ? 'text-text-info'
            : // Hidden until hovered or focused, so that the name gets the room.
              '-ml-1.5 w-0 text-text-quiet hover:text-text-primary touch:ml-0 touch:w-3.5 focus-visible:ml-0 focus-visible:w-3.5 group-hover:ml-0 group-hover:w-3.5',
        )}
      >
        <Pin className={cn('size-3.5', isPinned && 'fill-current')} />
      </ListButton>
      {unread > 0 && (
        <span id={unreadId} className="contents">
          <span className="sr-only">{formatMessage(navigationPanelMessages.statusUnread)} </span>
          <UnreadBadge count={unread} data-testid={`nav-project-group-unread-${id}`} />
        </span>
      )}
    </div>
  )
})

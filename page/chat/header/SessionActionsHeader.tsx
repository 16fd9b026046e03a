/*
 * Draws the session's name as the button of a dropdown menu and hosts the dialogs that the menu
 * opens. Duplicating starts as soon as its item is chosen, while renaming and viewing data are
 * stored as a pending action that runs when the menu hands back the focus. The dialogs are
 * siblings of the menu, not its children, so they stay mounted when it closes. The name on the
 * button is also the window's title.
 */
import { Activity, ChevronDown, Code, Copy, LoaderCircle, Pencil } from 'lucide-react'
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { getSessionDisplayName, nameOrUntitled } from '../../core/session/sessionDisplayName'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { cn } from '../../ui/cn'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/DropdownMenu'
import { withLabel } from '../../ui/joinTexts'
import { useWindowTitle } from '../../ui/useWindowTitle'
import { SessionDataDialog } from './data/SessionDataDialog'
import { useSessionData } from './data/useSessionData'
import { sessionActionsHeaderMessages as messages } from './messages'
import { RenameDialog } from './RenameDialog'
import { useDuplicate } from './useDuplicate'

interface Props {
  /** The header is empty without a session. */
  session?: SessionRecord
  /** Updates the stored session with the result of `change`. */
  onSessionChange: (change: (session: SessionRecord) => SessionRecord) => void
  className?: string
}

/** Name of the session, with a menu of actions. */
export const SessionActionsHeader = ({ session, ...rest }: Props) =>
  session ? <SessionActions session={session} {...rest} /> : null

/**
 * The hooks below need a session, and React doesn't allow hooks to be called conditionally. This
 * component is therefore mounted only when there is a session.
 */
function SessionActions({
  session,
  onSessionChange,
  className,
}: Props & { session: SessionRecord }) {
  const intl = useIntl()
  const { formatMessage } = intl
  const name = nameOrUntitled(getSessionDisplayName(session), intl)
  useWindowTitle(name)
  const [isRenaming, setIsRenaming] = useState(false)
  const { duplicate, isDuplicating } = useDuplicate(session.id)
  // Held here and not in the dialog, so the menu can show a spinner for a load that goes on after
  // the dialog was hidden.
  const data = useSessionData(session.id)
  /**
   * Opens a dialog after the menu has closed. Before that, the menu would return the focus to its
   * button and take it from the dialog.
   */
  const afterMenu = useRef<() => void>(undefined)
  // Returns a handler that only stores `open`. The dialog appears once `onCloseAutoFocus` below
  // runs the stored function.
  const openLater = (open: () => void) => () => {
    afterMenu.current = open
  }
  const spinner = <LoaderCircle className="animate-spin" />

  return (
    <div className={cn('absolute inset-x-40 top-3.5 z-20 flex justify-center', className)}>
      <DropdownMenu>
        <DropdownMenuTrigger
          aria-label={withLabel(intl, name, formatMessage(messages.actionsLabel))}
          className="no-drag flex min-w-0 max-w-xl cursor-pointer items-center gap-1 rounded-md px-2 py-0.5 text-sm transition-colors hover:bg-background-secondary data-[state=open]:bg-background-secondary"
        >
          <span className="truncate">{name}</span>
          <ChevronDown className="size-3.5 shrink-0 text-text-secondary" />
        </DropdownMenuTrigger>
        <DropdownMenuContent
          align="center"
          className="min-w-56"
          onCloseAutoFocus={() => {
            // Nothing is stored when the menu closes without a choice or after duplicating, hence
            // the optional call.
            afterMenu.current?.()
            // Without this reset, the next closing of the menu, even without a choice, would open
            // the same dialog again.
            afterMenu.current = undefined
          }}
        >
          <DropdownMenuItem onSelect={openLater(() => setIsRenaming(true))}>
            <Pencil />
            {formatMessage(messages.renameSession)}
          </DropdownMenuItem>
          <DropdownMenuItem disabled={isDuplicating} onSelect={duplicate}>
            {isDuplicating ? spinner : <Copy />}
            {formatMessage(messages.duplicateSession)}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={openLater(() => data.load('session'))}>
            {data.loading === 'session' ? spinner : <Code />}
            {formatMessage(messages.viewJson)}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={openLater(() => data.load('modelInteractions'))}>
            {data.loading === 'modelInteractions' ? spinner : <Activity />}
            {formatMessage(messages.viewModelInteractions)}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <RenameDialog
        session={session}
        isOpen={isRenaming}
        onClose={() => setIsRenaming(false)}
        onSessionChange={onSessionChange}
      />
      <SessionDataDialog data={data} />
    </div>
  )
}

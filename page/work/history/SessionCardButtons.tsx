import { Copy, Download, ExternalLink, Pencil, Trash2 } from 'lucide-react'
import type { ComponentProps } from 'react'
import { useIntl } from 'react-intl'
import type { SessionListItem } from '../../core/session/sessionList'
import { Button } from '../../ui/Button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/DropdownMenu'
import { sessionActionMessages } from '../../ui/messages'
import { sessionsMessages as messages } from './messages'
import type { OnSessionAction } from './useSessionActions'

interface Props {
  session: SessionListItem
  onAction: OnSessionAction
}

const simpleActions = [
  { action: 'openNewWindow', label: sessionActionMessages.openNewWindow, icon: ExternalLink },
  { action: 'edit', label: messages.actionEditName, icon: Pencil },
  { action: 'duplicate', label: messages.actionDuplicate, icon: Copy },
  { action: 'delete', label: messages.actionDelete, icon: Trash2 },
] as const

const ActionButton = (props: ComponentProps<typeof Button>) => (
  <Button variant="ghost" shape="round" size="xs" aria-label={props.title} {...props} />
)

/** Buttons of a session's card, shown on hover and focus, and always on touch screens. */
export function SessionCardButtons({ session, onAction }: Props) {
  const { formatMessage } = useIntl()
  return (
    <div className="absolute right-2 bottom-2 z-10 flex rounded-full bg-background-primary opacity-0 transition-opacity touch:opacity-100 group-hover/card:opacity-100 group-has-[:focus-visible,[data-state=open]]/card:opacity-100">
      {simpleActions.map(({ action, label, icon: Icon }) => (
        <ActionButton
          key={action}
          title={formatMessage(label)}
          onClick={() => onAction(action, session)}
        >
          <Icon />
        </ActionButton>
      ))}
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <ActionButton title={formatMessage(messages.actionExport)}>
            <Download />
          </ActionButton>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem onSelect={() => onAction('exportJson', session)}>
            {formatMessage(messages.actionExportJson)}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => onAction('exportMarkdown', session)}>
            {formatMessage(messages.actionExportMarkdown)}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
    </div>
  )
}

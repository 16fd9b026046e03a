import { CalendarDays, ChevronDown } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { ColabConversation } from '../core/aqo/conversations'
import { Button } from '../ui/Button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../ui/DropdownMenu'
import { useWindowTitle } from '../ui/useWindowTitle'
import { colabMessages as messages } from './messages'

/** Menu of the open group. Its button shows the group's name. */
export function GroupHeader({ group }: { group: ColabConversation | null }) {
  const { formatMessage } = useIntl()
  const name = group?.name || formatMessage(messages.title)
  useWindowTitle(name)
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button
          variant="ghost"
          size="sm"
          title={formatMessage(messages.groupMenuTip)}
          disabled={!group}
          className="no-drag min-w-0 shrink font-medium disabled:opacity-100"
        >
          <h1 className="truncate">{name}</h1>
          {group && <ChevronDown className="text-text-quiet" />}
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="start">
        <DropdownMenuItem
          onSelect={() =>
            group && void hostBridge.openCollabCalendar({ convId: group.id, title: group.name })
          }
        >
          <CalendarDays />
          {formatMessage(messages.menuCalendar)}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

import { LoaderCircle } from 'lucide-react'
import { useIntl } from 'react-intl'
import { mentionPopoverMessages as messages } from './messages'

interface Props {
  isSlashCommand: boolean
  query: string
  /** Undefined while the entries load. */
  count?: number
}

export function MentionStatus({ isSlashCommand, query, count }: Props) {
  const { formatMessage } = useIntl()
  if (count === undefined)
    return (
      <p role="status" className="flex items-center gap-2 p-3 text-text-secondary">
        <LoaderCircle className="size-4 animate-spin" />
        {formatMessage(isSlashCommand ? messages.loadingCommands : messages.scanningFiles)}
      </p>
    )
  if (count === 0)
    return (
      <p role="status" className="truncate p-3 text-text-secondary">
        {formatMessage(isSlashCommand ? messages.noCommandsFound : messages.noItemsFound, {
          query,
        })}
      </p>
    )
  return (
    <p className="px-3 pt-2 pb-1.5 text-text-secondary text-xs">
      {formatMessage(messages.itemsFound, { count })}
    </p>
  )
}

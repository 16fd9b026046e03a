import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import type { MemoryEntry } from '../../../../bridge/records/files'
import { memoryPanelMessages as messages } from './messages'

interface Props {
  entry: MemoryEntry
  canEdit: boolean
  onEdit: () => void
  /** What else can be done with it. */
  children: ReactNode
}

export function MemoryEntryItem({ entry: { data, tags }, canEdit, onEdit, children }: Props) {
  const { formatMessage } = useIntl()
  return (
    <li className="flex flex-col gap-1 py-2">
      <p className="whitespace-pre-wrap [overflow-wrap:anywhere]">
        {data || <i>{formatMessage(messages.emptyEntry)}</i>}
      </p>
      <div className="flex items-center justify-end gap-3 text-text-quiet text-xs">
        {tags.length > 0 && (
          <span className="min-w-0 flex-1 [overflow-wrap:anywhere]">
            {formatMessage(messages.tagsLabel)}: {tags.join(' · ')}
          </span>
        )}
        <button
          type="button"
          disabled={!canEdit}
          onClick={onEdit}
          className="cursor-pointer hover:text-text-primary disabled:cursor-not-allowed disabled:opacity-50"
        >
          {formatMessage(messages.edit)}
        </button>
        {children}
      </div>
    </li>
  )
}

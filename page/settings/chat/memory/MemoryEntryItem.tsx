import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import type { MemoryEntry } from '../../../../bridge/records/files'
import { withLabel } from '../../../ui/joinTexts'
import { memoryPanelMessages as messages } from './messages'

interface Props {
  entry: MemoryEntry
  /** Id of the element with the entry's text, which describes the buttons to screen readers. */
  textId: string
  canEdit: boolean
  onEdit: () => void
  /** Further buttons. */
  children: ReactNode
}

export function MemoryEntryItem({
  entry: { data, tags },
  textId,
  canEdit,
  onEdit,
  children,
}: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  return (
    <li className="flex flex-col gap-1 py-2">
      <p id={textId} className="whitespace-pre-wrap [overflow-wrap:anywhere]">
        {data || <i>{formatMessage(messages.emptyEntry)}</i>}
      </p>
      <div className="flex items-center justify-end gap-3 text-text-quiet text-xs">
        {tags.length > 0 && (
          <span className="min-w-0 flex-1 [overflow-wrap:anywhere]">
            {withLabel(intl, formatMessage(messages.tagsLabel), tags.join(' · '))}
          </span>
        )}
        <button
          type="button"
          disabled={!canEdit}
          aria-describedby={textId}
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

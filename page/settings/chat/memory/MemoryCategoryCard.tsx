import { ChevronRight, Trash2 } from 'lucide-react'
import { useId } from 'react'
import { useIntl } from 'react-intl'
import type { MemoryCategory } from '../../../../bridge/records/files'
import { cn } from '../../../ui/cn'
import { DeleteButton } from './DeleteButton'
import { MemoryEntryEditor } from './MemoryEntryEditor'
import { MemoryEntryItem } from './MemoryEntryItem'
import { isIndexed, keyOf } from './memoryCategories'
import { memoryPanelMessages as messages } from './messages'
import { type EditedEntry, findEdited } from './useEditedEntry'
import type { useMemory } from './useMemory'

interface Props extends Pick<ReturnType<typeof useMemory>, 'workingDir' | 'change'> {
  category: MemoryCategory
  isOpen: boolean
  onToggle: () => void
  /** The entry of this category that is being edited. */
  edited: EditedEntry | undefined
  canEdit: boolean
  onEdit: (edited: EditedEntry | undefined) => void
  armedKey: string | undefined
  onArm: (key: string | undefined) => void
}

export function MemoryCategoryCard(props: Props) {
  const { category, workingDir, isOpen, onToggle, edited, canEdit, onEdit, change } = props
  const { formatMessage } = useIntl()
  const id = useId()
  const { name, isGlobal, entries, chars } = category
  const key = keyOf(category)
  const ref = { category: name, isGlobal, workingDir }
  const armed = { armedKey: props.armedKey, onArm: props.onArm }

  const place = edited && findEdited(category, edited)
  const editor = edited && (
    <MemoryEntryEditor
      key="editor"
      edited={edited}
      index={place ?? edited.index}
      onEdit={onEdit}
      change={change}
    />
  )
  const counts = [
    formatMessage(messages.entriesUnit, { entries: entries.length }),
    formatMessage(messages.charsUnit, { chars }),
  ]

  return (
    <div className="rounded-lg border border-border-primary">
      <button
        type="button"
        data-testid={`memory-category-${key}`}
        aria-expanded={isOpen}
        onClick={onToggle}
        className="flex w-full cursor-pointer items-center gap-2 rounded-lg px-3 py-2 text-left hover:bg-background-secondary"
      >
        <ChevronRight className={cn('size-4 transition-transform', isOpen && 'rotate-90')} />
        <span className="min-w-0 flex-1 truncate font-mono">{name}</span>
        <span className="text-text-quiet text-xs">{counts.join(' · ')}</span>
      </button>
      {isIndexed(category) && (
        <p className="px-9 pb-2 text-text-quiet text-xs">{formatMessage(messages.indexed)}</p>
      )}
      {isOpen && (
        <div className="px-3 pb-3 pl-9">
          <ul className="flex flex-col divide-y divide-border-primary">
            {entries.map((entry, index) =>
              index === place ? (
                editor
              ) : (
                <MemoryEntryItem
                  key={index}
                  entry={entry}
                  textId={`${id}-${index}`}
                  canEdit={canEdit}
                  onEdit={() =>
                    onEdit({ category: ref, index, seen: entry.data, text: entry.data })
                  }
                >
                  <DeleteButton
                    {...armed}
                    armKey={`${key}:${index}:${entry.data}`}
                    label={formatMessage(messages.delete)}
                    aria-describedby={`${id}-${index}`}
                    onDelete={() =>
                      change(() => hostBridge.memoryDelete({ ...ref, index, seen: entry.data }))
                    }
                  />
                </MemoryEntryItem>
              ),
            )}
            {place === undefined && editor}
          </ul>
          {entries.length > 0 && (
            <DeleteButton
              {...armed}
              armKey={`cat:${key}`}
              label={
                <>
                  <Trash2 className="size-3.5" />
                  {formatMessage(messages.deleteCategory)}
                </>
              }
              onDelete={() =>
                change(() =>
                  hostBridge.memoryDeleteCategory({
                    ...ref,
                    seen: entries.map(({ data }) => data),
                  }),
                )
              }
            />
          )}
        </div>
      )}
    </div>
  )
}

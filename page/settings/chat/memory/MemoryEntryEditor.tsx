import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { TextArea } from '../../../ui/TextArea'
import { type EditedEntry, keyOf } from './memoryCategories'
import { memoryPanelMessages as messages } from './messages'
import type { useMemory } from './useMemory'

interface Props extends Pick<ReturnType<typeof useMemory>, 'change'> {
  edited: EditedEntry
  /** Where the entry stands now. */
  index: number
  onEdit: (edited: EditedEntry | undefined) => void
}

/** Changes the text of an entry. It stays open, with what was typed, until that is stored. */
export function MemoryEntryEditor({ edited, index, onEdit, change }: Props) {
  const { formatMessage } = useIntl()
  const { category, seen, text } = edited
  const key = `${keyOf({ name: category.category, isGlobal: category.isGlobal })}:${index}`

  async function save() {
    const entry = { ...category, index, seen, data: text }
    if (await change(() => hostBridge.memorySave(entry))) onEdit(undefined)
  }
  return (
    <li className="flex flex-col gap-2 py-2">
      <TextArea
        autoFocus
        rows={6}
        data-testid={`memory-editor-${key}`}
        aria-label={formatMessage(messages.edit)}
        value={text}
        onChange={({ target }) => onEdit({ ...edited, text: target.value })}
      />
      <div className="flex gap-2">
        <Button size="sm" onClick={save}>
          {formatMessage(messages.save)}
        </Button>
        <Button size="sm" variant="outline" onClick={() => onEdit(undefined)}>
          {formatMessage(messages.cancel)}
        </Button>
      </div>
    </li>
  )
}

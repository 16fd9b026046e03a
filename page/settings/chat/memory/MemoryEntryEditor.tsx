import { type KeyboardEvent, useEffect, useRef } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { TextArea } from '../../../ui/TextArea'
import { type EditedEntry, keyOfRef } from './memoryCategories'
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
  const key = `${keyOfRef(category)}:${index}`

  const box = useRef<HTMLTextAreaElement>(null)
  // One that is back with what was typed before doesn't take the user to it.
  const isUntouched = text === seen

  useEffect(() => {
    if (!isUntouched) return
    box.current?.focus()
    box.current?.setSelectionRange(seen.length, seen.length)
  }, [])

  async function save() {
    const entry = { ...category, index, seen, data: text }
    if (await change(() => hostBridge.memorySave(entry))) onEdit(undefined)
  }
  /** Escape ends the editor, not the settings around it; and it ends no text that was typed. */
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || event.nativeEvent.isComposing) return
    event.preventDefault()
    if (isUntouched) onEdit(undefined)
  }
  return (
    <li className="flex flex-col gap-2 py-2" onKeyDown={onKeyDown}>
      <TextArea
        ref={box}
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

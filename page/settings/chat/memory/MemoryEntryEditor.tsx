import { type KeyboardEvent, useEffect, useRef } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { isComposingKey } from '../../../ui/isComposingKey'
import { placeCaretAtEnd } from '../../../ui/placeCaretAtEnd'
import { TextArea } from '../../../ui/TextArea'
import { keyOfRef } from './memoryCategories'
import { memoryPanelMessages as messages } from './messages'
import type { EditedEntry } from './useEditedEntry'
import type { useMemory } from './useMemory'

interface Props extends Pick<ReturnType<typeof useMemory>, 'change'> {
  edited: EditedEntry
  /** The entry's current index, which may have changed since the editor was opened. */
  index: number
  onEdit: (edited: EditedEntry | undefined) => void
}

/** Edits the text of an entry. The editor closes only once the text is stored. */
export function MemoryEntryEditor({ edited, index, onEdit, change }: Props) {
  const { formatMessage } = useIntl()
  const { category, seen, text } = edited
  const key = `${keyOfRef(category)}:${index}`

  const box = useRef<HTMLTextAreaElement>(null)
  // An editor restored with unsaved text must not steal the focus.
  const isUntouched = text === seen

  useEffect(() => {
    if (!isUntouched) return
    box.current?.focus()
    placeCaretAtEnd(box.current)
  }, [])

  async function save() {
    const entry = { ...category, index, seen, data: text }
    if (await change(() => hostBridge.memorySave(entry))) onEdit(undefined)
  }
  /** Escape closes an editor without changes. It never closes the settings around it. */
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || isComposingKey(event)) return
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

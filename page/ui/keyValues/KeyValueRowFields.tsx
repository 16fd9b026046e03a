import { Pencil, X } from 'lucide-react'
import { useRef } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../Button'
import { Input } from '../Input'
import { type KeyValueRow, renameRow } from './keyValueRows'
import { keyValueMessages as messages } from './messages'

interface Props {
  labels: Record<'key' | 'value', string>
  row: KeyValueRow
  /** Id of the element that says what is wrong with the name. */
  nameFaultId?: string
  isMasked: boolean
  showsFaults?: boolean
  onChange: (row: KeyValueRow) => void
  onRemove: () => void
}

/** Fills three cells of the parent's grid: name, value and buttons. */
export function KeyValueRowFields(props: Props) {
  const { labels, row, nameFaultId, isMasked, showsFaults = false, onChange, onRemove } = props
  const { formatMessage } = useIntl()
  const valueField = useRef<HTMLInputElement>(null)
  // Renaming a masked row clears its value, since the mask can't be saved under the new name.
  const unmasked = isMasked ? { ...row, value: '', masked: row } : row
  return (
    <>
      <Input
        aria-label={labels.key}
        placeholder={labels.key}
        spellCheck={false}
        aria-invalid={nameFaultId !== undefined || (showsFaults && !row.key.trim())}
        aria-describedby={nameFaultId}
        value={row.key}
        onChange={({ target }) => {
          const renamed = renameRow(unmasked, target.value)
          if (renamed === unmasked) return
          const { masked } = renamed
          onChange(masked?.key === renamed.key && !renamed.value ? masked : renamed)
        }}
      />
      <Input
        ref={valueField}
        aria-label={labels.value}
        placeholder={labels.value}
        spellCheck={false}
        autoComplete="off"
        readOnly={isMasked}
        aria-invalid={showsFaults && !row.value.trim()}
        value={row.value}
        onChange={({ target }) => onChange({ ...row, value: target.value, isEdited: true })}
        className={isMasked ? 'text-text-quiet' : undefined}
      />
      <div className="flex justify-end">
        {isMasked && (
          <Button
            variant="ghost"
            shape="round"
            size="sm"
            aria-label={`${formatMessage(messages.edit)} ${row.key}`}
            onClick={() => {
              onChange({ ...unmasked, isEdited: true })
              valueField.current?.focus()
            }}
          >
            <Pencil />
          </Button>
        )}
        <Button
          variant="ghost"
          shape="round"
          size="sm"
          aria-label={formatMessage(messages.remove, { key: row.key })}
          onClick={onRemove}
        >
          <X />
        </Button>
      </div>
    </>
  )
}

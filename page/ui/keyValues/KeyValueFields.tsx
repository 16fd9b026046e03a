import { Plus } from 'lucide-react'
import { useId, useRef, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { Button } from '../Button'
import { ErrorText } from '../ErrorText'
import { Input } from '../Input'
import { onEnter } from '../onEnter'
import { KeyValueRowFields } from './KeyValueRowFields'
import {
  findRepeated,
  findRowFault,
  findTypedFault,
  type KeyValueRow,
  noRow,
  type RowFault,
  toNewRow,
} from './keyValueRows'

export interface KeyValueTexts extends Record<'bothRequired' | 'noSpaces', MessageDescriptor> {
  title: MessageDescriptor
  hint: MessageDescriptor
  key: MessageDescriptor
  value: MessageDescriptor
  add: MessageDescriptor
  /** Error text for a repeated name. Without it names may repeat. */
  duplicate?: MessageDescriptor
}

interface KeyValues {
  rows: readonly KeyValueRow[]
  /** Content of the input row, which hasn't been added to `rows` yet. */
  newRow: KeyValueRow
}

interface Props extends KeyValues {
  texts: KeyValueTexts
  onChange: (change: Partial<KeyValues>) => void
  /** Whether a row shows a mask for its secret value, which can be replaced but not edited. */
  isMasked?: (row: KeyValueRow) => boolean
  /** Marks empty fields, and an input row that can't be added. */
  showsFaults?: boolean
  /** Marks names that an earlier row has already, and an input row that can't be added. */
  showsRepeated?: boolean
}

/** Scrolls to the error message, which may be out of view at the end of a long form. */
const reveal = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'nearest' })

/** Editable list of names with values, such as HTTP headers. */
export function KeyValueFields(props: Props) {
  const { texts, rows, newRow, onChange, isMasked, showsFaults, showsRepeated = false } = props
  const { formatMessage } = useIntl()
  const [addFault, setAddFault] = useState<RowFault>()
  const nameField = useRef<HTMLInputElement>(null)
  const titleId = useId()
  const faultId = useId()
  const others = texts.duplicate ? rows : []
  const showsTypedFault = showsFaults || showsRepeated
  const fault = addFault ?? (showsTypedFault ? findTypedFault(others, newRow) : undefined)
  const labels = { key: formatMessage(texts.key), value: formatMessage(texts.value) }
  const repeated = showsRepeated ? findRepeated(rows) : []
  const faultMessage = fault ? texts[fault.kind] : repeated.length > 0 && texts.duplicate

  function add() {
    const found = findRowFault(others, newRow)
    setAddFault(found)
    if (found) return
    onChange({ rows: [...rows, toNewRow(newRow)], newRow: noRow })
    nameField.current?.focus()
  }

  const renderNewField = (part: 'key' | 'value') => (
    <Input
      ref={part === 'key' ? nameField : undefined}
      autoComplete="off"
      spellCheck={false}
      aria-label={labels[part]}
      placeholder={labels[part]}
      aria-invalid={fault?.marks.includes(part) ?? false}
      aria-describedby={fault && faultId}
      value={newRow[part]}
      onChange={({ target }) => {
        setAddFault(undefined)
        onChange({ newRow: { ...newRow, [part]: target.value } })
      }}
      onKeyDown={onEnter(add)}
    />
  )

  return (
    <fieldset aria-labelledby={titleId} className="flex flex-col gap-2">
      <p id={titleId} className="text-sm">
        {formatMessage(texts.title)}
      </p>
      <p className="text-text-quiet text-xs">{formatMessage(texts.hint)}</p>
      <div className="grid grid-cols-[1fr_1fr_auto] items-center gap-2">
        {rows.map((row, index) => (
          <KeyValueRowFields
            key={index}
            labels={labels}
            row={row}
            nameFaultId={repeated.includes(row) ? faultId : undefined}
            isMasked={isMasked?.(row) ?? false}
            showsFaults={showsFaults}
            onChange={(changed) =>
              onChange({ rows: rows.map((other) => (other === row ? changed : other)) })
            }
            onRemove={() => {
              onChange({ rows: rows.filter((other) => other !== row) })
              nameField.current?.focus()
            }}
          />
        ))}
        {renderNewField('key')}
        {renderNewField('value')}
        <Button variant="outline" onClick={add}>
          <Plus />
          {formatMessage(texts.add)}
        </Button>
      </div>
      {faultMessage && (
        <ErrorText ref={reveal} id={faultId}>
          {formatMessage(faultMessage)}
        </ErrorText>
      )}
    </fieldset>
  )
}

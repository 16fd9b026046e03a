import { useState } from 'react'
import { useIntl } from 'react-intl'
import { readWholeNumber } from '../../core/readWholeNumber'
import { Input } from '../../ui/Input'
import { NativeSelect } from '../../ui/NativeSelect'
import { jsonSchemaFormMessages as messages } from './messages'
import { type FieldValue, isNumeric, type SchemaField } from './schemaFields'

interface Props {
  field: SchemaField
  value: FieldValue
  onChange: (value: FieldValue) => void
  id: string
  disabled: boolean
  'aria-invalid': boolean
  'aria-describedby': string
}

export function FieldWidget({ field, value, onChange, ...rest }: Props) {
  const required = { 'aria-required': field.isRequired }
  if (field.enum) return <Choice {...{ field, value, onChange }} {...required} {...rest} />
  if (field.type === 'boolean') {
    return (
      <input
        type="checkbox"
        checked={value === true}
        onChange={(event) => onChange(event.target.checked)}
        className="mt-0.5 size-4 shrink-0 cursor-pointer"
        {...rest}
      />
    )
  }
  if (field.type === 'integer')
    return <WholeNumber {...{ field, value, onChange }} {...required} {...rest} />
  if (isNumeric(field)) {
    return (
      <Input
        type="number"
        // React leaves the typed text alone while it equals this number. With a string it would turn
        // "1.0" into "1", and nobody could type "1.05".
        value={typeof value === 'number' ? value : ''}
        min={field.minimum}
        max={field.maximum}
        step="any"
        onChange={({ target: { valueAsNumber: number } }) =>
          onChange(Number.isNaN(number) ? '' : number)
        }
        {...required}
        {...rest}
      />
    )
  }
  return (
    <Input
      type="text"
      value={String(value)}
      maxLength={field.maxLength}
      onChange={(event) => onChange(event.target.value)}
      {...required}
      {...rest}
    />
  )
}

/**
 * A text field, because a number field would take "1.200" for 1.2. Passes on text that is no number
 * as it is, for the validation to refuse.
 */
function WholeNumber({ field: _, value, onChange, ...rest }: Props) {
  const [text, setText] = useState(String(value))
  return (
    <Input
      type="text"
      inputMode="numeric"
      value={text}
      onChange={({ target }) => {
        setText(target.value)
        // Japanese and Chinese input methods may write full-width digits.
        const typed = target.value.normalize('NFKC').trim()
        // Other languages separate groups of digits by commas, blanks or apostrophes.
        const number = Math.trunc(readWholeNumber(typed.replaceAll(/[,\s'’]/g, '.')))
        onChange(typed === '' || Number.isNaN(number) ? typed : number)
      }}
      {...rest}
    />
  )
}

/** Works with indices, since the values of a schema can also be numbers or booleans. */
function Choice({ field, value, onChange, ...rest }: Props) {
  const { formatMessage } = useIntl()
  const choices = field.enum ?? []
  return (
    <NativeSelect
      value={choices.indexOf(value)}
      onChange={(event) => onChange(choices[Number(event.target.value)] ?? '')}
      {...rest}
    >
      {!field.isRequired && <option value={-1}>{formatMessage(messages.selectPlaceholder)}</option>}
      {choices.map((choice, index) => (
        <option key={index} value={index}>
          {String(choice)}
        </option>
      ))}
    </NativeSelect>
  )
}

/*
 * Renders one recipe parameter as a labelled field: a drop-down for booleans and for selects with
 * options, a text input for the rest. The parent owns the value and receives each edit as a string
 * through onChange. The value from the first render is remembered, and repeated in full below the
 * input while it is unchanged and hard to see in one line.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../protocol/records/recipes'
import { revealLine } from '../../core/consent/revealText'
import { Verbatim } from '../../core/consent/Verbatim'
import { Field } from '../../ui/Field'
import { Input } from '../../ui/Input'
import { NativeSelect } from '../../ui/NativeSelect'
import { parameterInputModalMessages as messages } from './messages'
import { labelOf } from './parameterValues'

/** What a field shows of its value, in characters. */
const fieldWidth = 50

interface Props {
  parameter: RecipeParameter
  value: string
  fault?: string
  onChange: (value: string) => void
}

export function ParameterField({ parameter, value, fault, onChange }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  /** A recipe or its link may have filled it in, with more than the user sees in one line. */
  const [given] = useState(value)
  // True from 51 characters on, or when revealLine returns a different text. It judges only the
  // first value, so a long text that the user types doesn't trigger it.
  const isHidden = given.length > fieldWidth || revealLine(given, intl) !== given
  // The default only serves as the placeholder here; it is not written into the value.
  const { key, input_type, requirement, options, default: usual } = parameter
  // Undefined means a text input, also for a select without options. The empty first choice lets
  // the user return to no value, and booleans travel as the strings 'true' and 'false'.
  const choices =
    input_type === 'boolean'
      ? [
          { value: '', label: formatMessage(messages.select) },
          { value: 'true', label: formatMessage(messages.true) },
          { value: 'false', label: formatMessage(messages.false) },
        ]
      : input_type === 'select' && options
        ? [
            { value: '', label: formatMessage(messages.selectOption) },
            ...options.map((option) => ({ value: option, label: option })),
          ]
        : undefined

  return (
    <Field label={labelOf(parameter)} required={requirement !== 'optional'} fault={fault}>
      {(field) =>
        choices ? (
          <NativeSelect {...field} value={value} onChange={({ target }) => onChange(target.value)}>
            {choices.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </NativeSelect>
        ) : (
          <>
            <Input
              {...field}
              value={value}
              inputMode={input_type === 'number' ? 'decimal' : undefined}
              placeholder={usual || formatMessage(messages.enterValue, { key })}
              onChange={({ target }) => onChange(target.value)}
            />
            {isHidden && value === given && <Verbatim text={value} />}
          </>
        )
      }
    </Field>
  )
}

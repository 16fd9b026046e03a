import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../../protocol/records/recipes'
import { revealLine } from '../../../core/consent/revealText'
import { Verbatim } from '../../../core/consent/Verbatim'
import { Field } from '../../../ui/Field'
import { Input } from '../../../ui/Input'
import { NativeSelect } from '../../../ui/NativeSelect'
import { parameterInputModalMessages as messages } from './messages'
import { labelOf } from './parameterValues'

/** Number of characters that fit into the field. */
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
  /** Maybe from a recipe or link. */
  const [initialValue] = useState(value)
  const { key, input_type, requirement, options, default: defaultValue } = parameter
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

  // The recipe's author has worded the options, so any of them may hide text, not only the first.
  const isStrangers = choices !== undefined || value === initialValue
  const isCutOff = value.length > fieldWidth || revealLine(value, intl) !== value

  return (
    <Field label={labelOf(parameter)} required={requirement !== 'optional'} fault={fault}>
      {(field) => (
        <>
          {choices ? (
            <NativeSelect
              {...field}
              value={value}
              onChange={({ target }) => onChange(target.value)}
            >
              {choices.map(({ value, label }) => (
                <option key={value} value={value}>
                  {label}
                </option>
              ))}
            </NativeSelect>
          ) : (
            <Input
              {...field}
              value={value}
              inputMode={input_type === 'number' ? 'decimal' : undefined}
              placeholder={defaultValue || formatMessage(messages.enterValue, { key })}
              onChange={({ target }) => onChange(target.value)}
            />
          )}
          {isStrangers && isCutOff && <Verbatim text={value} />}
        </>
      )}
    </Field>
  )
}

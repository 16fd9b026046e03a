import { useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../protocol/records/recipes'
import { Field } from '../../ui/Field'
import { Input } from '../../ui/Input'
import { NativeSelect } from '../../ui/NativeSelect'
import { parameterInputModalMessages as messages } from './messages'
import { labelOf } from './parameterValues'

interface Props {
  parameter: RecipeParameter
  value: string
  fault?: string
  onChange: (value: string) => void
}

export function ParameterField({ parameter, value, fault, onChange }: Props) {
  const { formatMessage } = useIntl()
  const { key, input_type, requirement, options, default: usual } = parameter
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
          <Input
            {...field}
            value={value}
            inputMode={input_type === 'number' ? 'decimal' : undefined}
            placeholder={usual || formatMessage(messages.enterValue, { key })}
            onChange={({ target }) => onChange(target.value)}
          />
        )
      }
    </Field>
  )
}

import { useId } from 'react'
import { useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../protocol/records/recipes'
import { Input } from '../../ui/Input'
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
  const id = useId()
  const { key, input_type, requirement, options, default: usual } = parameter
  const field = {
    id,
    value,
    'aria-invalid': fault !== undefined,
    'aria-describedby': fault && `${id}-fault`,
  }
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
    <div className="flex flex-col gap-1.5 text-sm">
      <label htmlFor={id} className="font-medium">
        {labelOf(parameter)}
        {requirement !== 'optional' && <span className="text-text-danger"> *</span>}
      </label>
      {choices ? (
        <select
          {...field}
          onChange={(event) => onChange(event.target.value)}
          className="h-9 w-full rounded-md border border-border-primary bg-background-primary px-2 aria-invalid:border-border-danger"
        >
          {choices.map(({ value, label }) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))}
        </select>
      ) : (
        <Input
          {...field}
          inputMode={input_type === 'number' ? 'decimal' : undefined}
          placeholder={usual || formatMessage(messages.enterValue, { key })}
          onChange={(event) => onChange(event.target.value)}
        />
      )}
      {fault && (
        <p id={`${id}-fault`} className="text-text-danger text-xs">
          {fault}
        </p>
      )}
    </div>
  )
}

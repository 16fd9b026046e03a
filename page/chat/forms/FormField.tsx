import { useId } from 'react'
import { FieldWidget } from './FieldWidget'
import type { FieldValue, SchemaField } from './schemaFields'

interface Props {
  field: SchemaField
  value: FieldValue
  error?: string
  disabled: boolean
  onChange: (value: FieldValue) => void
}

/** Form field with label, description and error message. */
export function FormField({ field, error, ...rest }: Props) {
  const { description } = field
  const name = field.title || field.name
  const id = useId()
  const widget = (
    <FieldWidget
      id={id}
      field={field}
      aria-invalid={error !== undefined}
      aria-describedby={`${id}-description ${id}-error`}
      {...rest}
    />
  )
  const errorLine = error && (
    <p id={`${id}-error`} className="text-text-danger text-xs">
      {error}
    </p>
  )
  if (field.type === 'boolean' && !field.enum) {
    return (
      <div className="flex flex-col gap-1.5">
        <label htmlFor={id} className="flex w-fit cursor-pointer gap-2">
          {widget}
          {description || name}
        </label>
        {errorLine}
      </div>
    )
  }
  return (
    <div className="flex flex-col gap-1.5">
      <label htmlFor={id} className="font-medium">
        {name}
        {field.isRequired && (
          <span aria-hidden="true" className="ml-0.5 text-text-danger">
            *
          </span>
        )}
      </label>
      {description && (
        <p id={`${id}-description`} className="text-text-secondary text-xs">
          {description}
        </p>
      )}
      {widget}
      {errorLine}
    </div>
  )
}

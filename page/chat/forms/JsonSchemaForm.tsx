import { type FormEvent, useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import { AnswerButton } from '../../core/consent/AnswerButton'
import { Button } from '../../ui/Button'
import { FormField } from './FormField'
import { getInitialValues, getSubmittedValues } from './fieldValues'
import { jsonSchemaFormMessages as messages } from './messages'
import { type FieldValue, type FormValues, readFields, type SchemaField } from './schemaFields'
import { validateSchemaField } from './validateSchemaField'

interface Props {
  /** JSON Schema of an object with primitive properties. */
  schema: Record<string, unknown>
  /** Override the schema's defaults. */
  initialValues?: FormValues
  onChange?: (values: FormValues) => void
  onSubmit: (values: FormValues) => void
  onCancel?: () => void
  submitLabel?: string
  cancelLabel?: string
  disabled?: boolean
}

/** Form generated from a JSON Schema. Submits only valid values. */
export function JsonSchemaForm(props: Props) {
  const { schema, onSubmit, onCancel, submitLabel, cancelLabel, disabled = false } = props
  const intl = useIntl()
  const { formatMessage } = intl
  const fields = useMemo(() => readFields(schema), [schema])
  const [values, setValues] = useState(() => ({
    ...getInitialValues(fields),
    ...props.initialValues,
  }))
  const [errors, setErrors] = useState<ReadonlyMap<string, string>>(new Map())

  if (fields.length === 0)
    return <p className="text-sm text-text-secondary">{formatMessage(messages.noFields)}</p>

  /** Validates the given fields and keeps the errors of the others. */
  function check(checked: readonly SchemaField[], current: FormValues) {
    const found = new Map(errors)
    for (const field of checked) {
      const error = validateSchemaField(field, current[field.name] ?? '', intl)
      if (error) found.set(field.name, error)
      else found.delete(field.name)
    }
    setErrors(found)
    return found
  }

  function change(field: SchemaField, value: FieldValue) {
    const changed = { ...values, [field.name]: value }
    setValues(changed)
    props.onChange?.(changed)
    check([field], changed)
  }

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    const found = check(fields, values)
    if (found.size === 0) {
      onSubmit(getSubmittedValues(fields, values))
      return
    }
    const firstWrong = event.currentTarget.elements[fields.findIndex(({ name }) => found.has(name))]
    if (firstWrong instanceof HTMLElement) firstWrong.focus()
  }

  return (
    <form noValidate onSubmit={submit} className="flex flex-col gap-4">
      {fields.map((field) => (
        <FormField
          key={field.name}
          field={field}
          value={values[field.name] ?? ''}
          error={errors.get(field.name)}
          disabled={disabled}
          onChange={(value) => change(field, value)}
        />
      ))}
      <div className="flex gap-2">
        <AnswerButton type="submit" size="sm" disabled={disabled}>
          {submitLabel ?? formatMessage(messages.submit)}
        </AnswerButton>
        {onCancel && (
          <Button variant="outline" size="sm" onClick={onCancel} disabled={disabled}>
            {cancelLabel ?? formatMessage(messages.cancel)}
          </Button>
        )}
      </div>
    </form>
  )
}

import { type FieldValue, type FormValues, isNumeric, type SchemaField } from './schemaFields'

function getInitialValue(field: SchemaField): FieldValue {
  const { default: preset, enum: choices, type, minimum = 0, isRequired } = field
  if (choices) {
    if (preset !== undefined && choices.includes(preset)) return preset
    return isRequired ? (choices[0] ?? '') : ''
  }
  if (preset !== undefined) return preset
  if (type === 'boolean') return false
  return isNumeric(field) && isRequired ? minimum : ''
}

function takesEmptyText({
  type = 'string',
  enum: choices,
  minLength,
  format,
  pattern,
}: SchemaField) {
  if (choices) return choices.includes('')
  return type === 'string' && !minLength && format === undefined && pattern === undefined
}

export const getInitialValues = (fields: readonly SchemaField[]): FormValues =>
  Object.fromEntries(fields.map((field) => [field.name, getInitialValue(field)]))

/** Returns the values to submit. Leaves out empty ones that the schema wouldn't allow. */
export function getSubmittedValues(fields: readonly SchemaField[], values: FormValues): FormValues {
  const sent = fields.filter((field) => values[field.name] !== '' || takesEmptyText(field))
  return Object.fromEntries(sent.map(({ name }) => [name, values[name] ?? '']))
}

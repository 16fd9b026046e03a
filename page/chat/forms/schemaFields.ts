import type { IntlShape } from 'react-intl'
import { z } from 'zod'
import { jsonSchemaFormMessages as messages } from './messages'

const fieldValue = z.union([z.string(), z.number(), z.boolean()])
/** Value of a field; an empty string means no value. */
export type FieldValue = z.output<typeof fieldValue>
export type FormValues = Record<string, FieldValue>

/** Supported parts of a field's schema. The extension validates the rest. */
const fieldSchema = z.object({
  type: z.string().optional().catch(undefined),
  description: z.string().optional().catch(undefined),
  default: fieldValue.optional().catch(undefined),
  enum: z.array(fieldValue).optional().catch(undefined),
  minimum: z.number().optional().catch(undefined),
  maximum: z.number().optional().catch(undefined),
  minLength: z.number().optional().catch(undefined),
  maxLength: z.number().optional().catch(undefined),
  format: z.string().optional().catch(undefined),
  pattern: z.string().optional().catch(undefined),
})

export interface SchemaField extends z.output<typeof fieldSchema> {
  name: string
  isRequired: boolean
}

const formSchema = z.object({
  properties: z.record(z.string(), fieldSchema.catch({})).catch({}),
  required: z.array(z.unknown()).catch([]),
})

/** Returns the fields of a JSON Schema object in their order. */
export function readFields(schema: Record<string, unknown>): SchemaField[] {
  const { properties, required } = formSchema.parse(schema)
  return Object.entries(properties).map(([name, field]) => ({
    ...field,
    name,
    isRequired: required.includes(name),
  }))
}

export const isNumeric = ({ type }: SchemaField) => type === 'number' || type === 'integer'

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

/** Returns a translated error message if the value is invalid. */
export function validateSchemaField(
  field: SchemaField,
  value: FieldValue,
  { formatMessage }: IntlShape,
): string | undefined {
  const { type, minimum, maximum, minLength, maxLength } = field
  if (value === '') return field.isRequired ? formatMessage(messages.fieldRequired) : undefined
  if (type === 'string' && typeof value === 'string') {
    if (minLength !== undefined && value.length < minLength)
      return formatMessage(messages.minLength, { minLength })
    if (maxLength !== undefined && value.length > maxLength)
      return formatMessage(messages.maxLength, { maxLength })
  }
  if (isNumeric(field) && typeof value === 'number') {
    if (minimum !== undefined && value < minimum)
      return formatMessage(messages.minValue, { minimum })
    if (maximum !== undefined && value > maximum)
      return formatMessage(messages.maxValue, { maximum })
  }
  return undefined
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

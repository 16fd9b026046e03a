import type { IntlShape } from 'react-intl'
import { jsonSchemaFormMessages as messages } from './messages'
import { type FieldValue, isNumeric, type SchemaField } from './schemaFields'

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
  if (type === 'integer' && typeof value === 'string' && !field.enum)
    return formatMessage(messages.wholeNumber)
  if (isNumeric(field) && typeof value === 'number') {
    if (minimum !== undefined && value < minimum)
      return formatMessage(messages.minValue, { minimum })
    if (maximum !== undefined && value > maximum)
      return formatMessage(messages.maxValue, { maximum })
  }
  return undefined
}

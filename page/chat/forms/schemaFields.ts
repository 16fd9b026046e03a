import { z } from 'zod'

const fieldValue = z.union([z.string(), z.number(), z.boolean()])
/** Value of a field; an empty string means no value. */
export type FieldValue = z.output<typeof fieldValue>
export type FormValues = Record<string, FieldValue>

/** Supported parts of a field's schema. The extension validates the rest. */
const fieldSchema = z.object({
  type: z.string().optional().catch(undefined),
  title: z.string().optional().catch(undefined),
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

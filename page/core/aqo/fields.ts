import { z } from 'zod'
import { revealEnding } from '../../../bridge/fileNames'

// The platform's records are loosely typed: missing fields become empty, other types are converted.

const anything = z.unknown().optional()

export const text = anything.transform((value) =>
  value === undefined || value === null ? '' : String(value),
)

export const number = anything.transform((value) => Number(value) || 0)

export const flag = anything.transform((value) => value === true)

/** Drops entries that don't fit the schema and keeps the rest. */
export const listOf = <Schema extends z.ZodType>(schema: Schema) =>
  anything.transform((value): z.output<Schema>[] =>
    Array.isArray(value) ? value.flatMap((entry) => schema.safeParse(entry).data ?? []) : [],
  )

/** Returns a function that checks the field at its first call. For large fields that are rarely shown. */
export const onDemand = <Schema extends z.ZodType>(schema: Schema) =>
  anything.transform((value) => {
    let checked: z.output<Schema> | undefined
    return (): z.output<Schema> => {
      checked ??= schema.parse(value)
      return checked
    }
  })

export const fileName = text.transform(revealEnding)

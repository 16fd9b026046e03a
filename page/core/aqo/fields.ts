import { z } from 'zod'

// The platform's records come as they come: what is missing is empty, and what is odd is read as
// well as it can be.

const anything = z.unknown().optional()

export const text = anything.transform((value) =>
  value === undefined || value === null ? '' : String(value),
)

export const number = anything.transform((value) => Number(value) || 0)

export const flag = anything.transform((value) => value === true)

/** The entries that are such records. One that can't be read spoils only itself. */
export const listOf = <Schema extends z.ZodType>(schema: Schema) =>
  anything.transform((value): z.output<Schema>[] =>
    Array.isArray(value) ? value.flatMap((entry) => schema.safeParse(entry).data ?? []) : [],
  )

import { z } from 'zod'

export const count = z.int().nonnegative()

const isTextMap = (value: unknown): value is Record<string, string> =>
  typeof value === 'object' &&
  value !== null &&
  !Array.isArray(value) &&
  Object.values(value).every((text) => typeof text === 'string')

/** Users choose the keys, and `z.record` would drop a key named `__proto__`. */
export const textMap = z
  .custom<Record<string, string>>(isTextMap, 'Expected an object of texts')
  .meta({ type: 'object', additionalProperties: { type: 'string' } })
export const jsonMap = z.record(z.string(), z.unknown())

/** A list that skips malformed entries instead of failing as a whole. */
export const tolerantList = <Entry extends z.ZodType>(entry: Entry) =>
  z.array(z.unknown()).transform((entries) =>
    entries.flatMap((candidate) => {
      const { success, data } = entry.safeParse(candidate)
      return success ? [data] : []
    }),
  )

/** A record that keeps unknown members, though its type doesn't list them. */
export const openRecord: <Shape extends z.core.$ZodLooseShape>(shape: Shape) => z.ZodObject<Shape> =
  z.looseObject

import { z } from 'zod'

/** A whole number from zero up. */
export const count = z.int().nonnegative()

const isTextMap = (value: unknown): value is Record<string, string> =>
  typeof value === 'object' &&
  value !== null &&
  !Array.isArray(value) &&
  Object.values(value).every((text) => typeof text === 'string')

/** People choose the names. The library's own kind of map would lose one that reads `__proto__`. */
export const textMap = z
  .custom<Record<string, string>>(isTextMap, 'Expected an object of texts')
  .meta({ type: 'object', additionalProperties: { type: 'string' } })
export const jsonMap = z.record(z.string(), z.unknown())

/** A list that leaves out entries of another form, so that one of them doesn't spoil the rest. */
export const tolerantList = <Entry extends z.ZodType>(entry: Entry) =>
  z.array(z.unknown()).transform((entries) =>
    entries.flatMap((candidate) => {
      const { success, data } = entry.safeParse(candidate)
      return success ? [data] : []
    }),
  )

/** A record whose unknown members stay on it, though its type doesn't tell them. */
export const openRecord: <Shape extends z.core.$ZodLooseShape>(shape: Shape) => z.ZodObject<Shape> =
  z.looseObject

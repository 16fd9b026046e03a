import { z } from 'zod'

/** A whole number from zero up. */
export const count = z.int().nonnegative()

export const textMap = z.record(z.string(), z.string())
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

import { z } from 'zod'

/** A whole number from zero up. */
export const count = z.int().nonnegative()

export const textMap = z.record(z.string(), z.string())
export const jsonMap = z.record(z.string(), z.unknown())

/** A record whose unknown members stay on it, though its type doesn't tell them. */
export const openRecord: <Shape extends z.core.$ZodLooseShape>(shape: Shape) => z.ZodObject<Shape> =
  z.looseObject

import { z } from 'zod'

/** A method that the backend adds to the standard protocol: wire name, parameters and result. */
export interface Method<
  Params extends z.ZodType = z.ZodType,
  Result extends z.ZodType | null = z.ZodType | null,
> {
  readonly wire: string
  readonly params: Params
  /** Null for methods whose result callers ignore. */
  readonly result: Result
}

export const wirePrefix = '_qem/unstable/'

export const method = <Params extends z.ZodType, Result extends z.ZodType | null>(
  path: string,
  params: Params,
  result: Result,
): Method<Params, Result> => ({ wire: wirePrefix + path, params, result })

/** The parameters of a method that takes none: an object whose members the backend ignores. */
export const noParams = z.object({})

/** The result of a method that only succeeds or fails. */
export const nothing = null

export type MethodParams<M extends Method> = z.input<M['params']>
export type MethodResult<M extends Method> =
  M extends Method<z.ZodType, infer Result>
    ? Result extends z.ZodType
      ? z.output<Result>
      : undefined
    : never

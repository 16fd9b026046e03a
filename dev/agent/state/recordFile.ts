import type { z } from 'zod'
import { readText, whileLocked, writeText } from './files'

interface Format {
  parse: (text: string) => unknown
  stringify: (value: unknown) => string
}

const json: Format = {
  parse: JSON.parse,
  stringify: (value) => `${JSON.stringify(value, null, 2)}\n`,
}

interface RecordFile<Value> {
  read(): Value
  /** Changes the value in place and stores it. Returns the callback's result. */
  change<Result>(change: (value: Value) => Result): Result
}

/**
 * A small file that is reread at each access, since other processes write it too. A missing file
 * reads as `initial`.
 */
export function recordFile<Schema extends z.ZodType>(
  path: string,
  schema: Schema,
  initial: z.input<Schema>,
  { format = json, mode }: { format?: Format; mode?: number } = {},
): RecordFile<z.output<Schema>> {
  const read = () => {
    const text = readText(path)
    return schema.parse(text === undefined ? structuredClone(initial) : format.parse(text))
  }
  return {
    read,
    change: (change) =>
      whileLocked(path, () => {
        const value = read()
        const result = change(value)
        writeText(path, format.stringify(value), mode)
        return result
      }),
  }
}

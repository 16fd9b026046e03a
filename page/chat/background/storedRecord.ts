import type { z } from 'zod'
import { isRecord } from '../../core/isRecord'

/**
 * Entries by id that all windows of the application share through the browser's storage. Where
 * that doesn't work they live as long as the page.
 */
export function createStoredRecord<Entry>(key: string, schema: z.ZodType<Entry>) {
  let ownCopy: string | undefined

  function readAll(): Record<string, unknown> {
    try {
      const entries: unknown = JSON.parse(ownCopy ?? localStorage.getItem(key) ?? '{}')
      return isRecord(entries) ? entries : {}
    } catch {
      return {}
    }
  }

  function writeAll(entries: Record<string, unknown>) {
    const text = JSON.stringify(entries)
    try {
      if (text === '{}') localStorage.removeItem(key)
      else localStorage.setItem(key, text)
      ownCopy = undefined
    } catch {
      ownCopy = text
    }
  }

  return {
    get: (id: string): Entry | undefined => schema.safeParse(readAll()[id]).data,
    set: (id: string, entry: Entry) => writeAll({ ...readAll(), [id]: entry }),
    remove(id: string) {
      const { [id]: removed, ...others } = readAll()
      if (removed !== undefined) writeAll(others)
    },
    /** Oldest first. Entries that can't be read are dropped for good. */
    list(): [id: string, entry: Entry][] {
      const entries = Object.entries(readAll())
      const valid = entries.flatMap(([id, entry]): [string, Entry][] => {
        const { success, data } = schema.safeParse(entry)
        return success ? [[id, data]] : []
      })
      if (valid.length < entries.length) writeAll(Object.fromEntries(valid))
      return valid
    },
  }
}

import type { z } from 'zod'
import { isRecord } from './isRecord'

/**
 * Entries by id in the local storage, shared by all windows. If they can't be stored, they are kept
 * in memory. Beyond `mostEntries` the oldest ones are dropped.
 */
export function createStoredRecord<Entry>(
  key: string,
  schema: z.ZodType<Entry>,
  mostEntries = Number.POSITIVE_INFINITY,
) {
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
    /** Adds or replaces an entry, which becomes the newest. */
    set(id: string, entry: Entry) {
      const { [id]: _old, ...others } = readAll()
      const newest = [...Object.entries(others), [id, entry]].slice(-mostEntries)
      writeAll(Object.fromEntries(newest))
    },
    remove(id: string) {
      const { [id]: removed, ...others } = readAll()
      if (removed !== undefined) writeAll(others)
    },
    /** Lists the entries, oldest first, and deletes invalid ones. */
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

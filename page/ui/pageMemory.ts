/** After this absence in milliseconds, a page begins anew with its newest entries on top. */
const longestAbsenceMs = 10 * 60_000

export const currentPage = () => location.hash.replace(/\?.*/, '')

/** Remembers a value for each page that the user leaves, such as the history for one of its chats. */
export function createPageMemory<Value>() {
  const entries = new Map<string, { value: Value; leftAt: number }>()
  return {
    keep: (page: string, value: Value) => void entries.set(page, { value, leftAt: Date.now() }),
    forget: (page: string) => void entries.delete(page),
    recall(page: string): Value | undefined {
      const entry = entries.get(page)
      return entry && Date.now() - entry.leftAt < longestAbsenceMs ? entry.value : undefined
    },
  }
}

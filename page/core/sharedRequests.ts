/**
 * Shares running requests: a call with the same key gets the answer of the one that is under way.
 */
export function createSharedRequests<Answer>() {
  const running = new Map<string, Promise<Answer>>()
  return {
    join(key: string, ask: () => Promise<Answer>): Promise<Answer> {
      const known = running.get(key)
      if (known) return known
      const request = ask().finally(() => {
        if (running.get(key) === request) running.delete(key)
      })
      running.set(key, request)
      return request
    },
    /**
     * Makes new calls ask again. For use after a change, when running requests may return old data.
     */
    forget: () => running.clear(),
  }
}

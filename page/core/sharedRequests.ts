/** Requests by what they ask for. Who asks while another one waits for the same gets its answer. */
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
    /** For after a change, which the answers to older requests may not have. */
    forget: () => running.clear(),
  }
}

type Action = (lock: Lock | null) => unknown

/** Replaces `navigator.locks`, which the test environment lacks. */
export function stubLocks() {
  const held = new Set<Lock>()
  let waiting: (() => void)[] = []

  const isFree = (name: string, mode: LockMode) =>
    Array.from(held).every(
      (other) => other.name !== name || (mode === 'shared' && other.mode === 'shared'),
    )

  function release(lock: Lock) {
    held.delete(lock)
    const woken = waiting
    waiting = []
    for (const wake of woken) wake()
  }

  async function request(name: string, ...rest: [Action] | [LockOptions, Action]) {
    const [{ mode = 'exclusive', ifAvailable = false }, action] =
      rest.length === 1 ? [{}, rest[0]] : rest
    while (!isFree(name, mode)) {
      if (ifAvailable) return action(null)
      await new Promise<void>((resolve) => waiting.push(resolve))
    }
    const lock = { name, mode }
    held.add(lock)
    try {
      return await action(lock)
    } finally {
      release(lock)
    }
  }

  const value = { request, query: async () => ({ held: Array.from(held) }) }
  Object.defineProperty(navigator, 'locks', { value, configurable: true })
  return {
    listHeld: () => Array.from(held, ({ name }) => name),
    /** Releases a lock, as when the window that holds it closes. */
    free(name: string) {
      for (const lock of held) if (lock.name === name) release(lock)
    },
  }
}

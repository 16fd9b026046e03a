/** Makes a function that reads a value and applies it. Stale responses are dropped. */
export function createReload<Value>(read: () => Promise<Value>, apply: (value: Value) => void) {
  let begun = 0
  let applied = 0
  return async (): Promise<Value> => {
    const turn = ++begun
    const value = await read()
    if (turn > applied) {
      applied = turn
      apply(value)
    }
    return value
  }
}

/** Makes a function that runs `work` until it has succeeded once. Concurrent calls share a run. */
export function createFirstLoad(work: () => Promise<unknown>) {
  let first: Promise<unknown> | undefined
  return () => {
    first ??= work().catch((error) => {
      first = undefined
      throw error
    })
    return first
  }
}

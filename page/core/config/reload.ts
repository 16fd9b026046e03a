/**
 * Makes a function that reads something anew and applies it. Of reloads that overlap, the one
 * that began last counts, whichever ends last.
 */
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

/** Makes a function that does its work until that has succeeded once. Calls meanwhile share it. */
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

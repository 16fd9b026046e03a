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

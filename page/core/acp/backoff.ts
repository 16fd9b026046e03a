const base = 500
const cap = 30_000

/** Any time up to a bound that doubles, so that windows don't reconnect in step. */
export const backoffDelay = (failures: number) =>
  Math.floor(Math.random() * Math.min(cap, base * 2 ** failures))

const base = 500
const cap = 30_000

/** Exponential backoff, random so that windows don't reconnect at the same moment. */
export const backoffDelay = (failures: number) =>
  Math.floor(Math.random() * Math.min(cap, base * 2 ** failures))

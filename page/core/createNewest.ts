/**
 * Drops stale responses: each call starts a request and answers a function that tells whether it is
 * still the newest one.
 */
export function createNewest() {
  let newest = 0
  return () => {
    const own = ++newest
    return () => own === newest
  }
}

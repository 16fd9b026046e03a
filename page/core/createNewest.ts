/**
 * Drops stale responses: call the result at the start of each request. That returns a function which
 * tells whether the request is still the newest one.
 */
export function createNewest() {
  let newest = 0
  return () => {
    const own = ++newest
    return () => own === newest
  }
}

import { useCallback, useInsertionEffect, useRef } from 'react'

/**
 * The same function for as long as the component lives, which calls the newest one it was given.
 * Not to be called while rendering.
 */
export function useStableCallback<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result {
  const latest = useRef(callback)
  useInsertionEffect(() => {
    latest.current = callback
  })
  return useCallback((...args) => latest.current(...args), [])
}

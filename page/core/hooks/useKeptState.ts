import { type RefObject, useEffect, useState } from 'react'

/** State that is copied to `place`, so that a component mounted anew goes on with it. */
export function useKeptState<Value>(place: RefObject<Value | null> | undefined, initial: Value) {
  const [value, setValue] = useState(() => place?.current ?? initial)
  useEffect(() => {
    if (place) place.current = value
  }, [place, value])
  return [value, setValue] as const
}

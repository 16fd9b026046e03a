import { type RefObject, useEffect, useState } from 'react'

/** A state that its component finds again in `place`, if that outlives it. */
export function useKeptState<Value>(place: RefObject<Value | null> | undefined, initial: Value) {
  const [value, setValue] = useState(() => place?.current ?? initial)
  useEffect(() => {
    if (place) place.current = value
  }, [place, value])
  return [value, setValue] as const
}

import { useState } from 'react'

/** The newest value; while it is frozen, the one from before. */
export function useFrozen<Value>(value: Value, isFrozen: boolean): Value {
  const [shown, setShown] = useState(value)
  if (isFrozen || shown === value) return shown
  setShown(value)
  return value
}

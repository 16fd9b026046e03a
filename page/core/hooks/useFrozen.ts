import { useState } from 'react'

/** The current value or, while frozen, the last one from before. */
export function useFrozen<Value>(value: Value, isFrozen: boolean): Value {
  const [shown, setShown] = useState(value)
  if (isFrozen || shown === value) return shown
  setShown(value)
  return value
}

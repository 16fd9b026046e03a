import { useState } from 'react'

/** The newest value; while it is on hold, the one from before. */
export function useHeld<Value>(value: Value, onHold: boolean): Value {
  const [held, setHeld] = useState(value)
  if (onHold || held === value) return held
  setHeld(value)
  return value
}

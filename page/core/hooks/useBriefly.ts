import { useCallback, useEffect, useRef, useState } from 'react'

/** A state that switches itself off after some time, and a function that switches it on again. */
export function useBriefly(milliseconds: number): [isOn: boolean, start: () => void] {
  const [isOn, setOn] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const start = useCallback(() => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setOn(false), milliseconds)
    setOn(true)
  }, [milliseconds])
  return [isOn, start]
}

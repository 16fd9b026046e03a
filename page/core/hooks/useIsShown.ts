import { type RefObject, useEffect, useRef } from 'react'

/** A ref that is true while the component is mounted, to be checked after a wait. */
export function useIsShown(): Readonly<RefObject<boolean>> {
  const isShown = useRef(false)
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])
  return isShown
}

import { type RefObject, useEffect, useRef } from 'react'

/** Tells work that has taken a while whether its component is still there. */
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

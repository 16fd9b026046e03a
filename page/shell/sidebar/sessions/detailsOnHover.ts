import { type RefObject, useEffect, useEffectEvent } from 'react'

/** How long the mouse must rest on a session before its details open, in milliseconds. */
export const detailsDelayMs = 400

const movePeriodMs = 200

/**
 * Ends a hover when the user types elsewhere or the element moves away from a resting pointer.
 * Browsers report neither until the pointer moves.
 */
export function useHoverEnd(
  element: RefObject<HTMLElement | null>,
  isHovered: boolean,
  onEnd: () => void,
) {
  const end = useEffectEvent(onEnd)
  useEffect(() => {
    if (!isHovered) return
    const findTop = () => element.current?.getBoundingClientRect().top
    const top = findTop()
    const onKeyDown = () => end()
    const timer = setInterval(() => findTop() !== top && end(), movePeriodMs)
    window.addEventListener('keydown', onKeyDown, { capture: true })
    return () => {
      clearInterval(timer)
      window.removeEventListener('keydown', onKeyDown, { capture: true })
    }
  }, [element, isHovered])
}

import { type RefObject, useEffect, useEffectEvent } from 'react'

const movePeriodMs = 200

/**
 * Ends the hover of an element on which the pointer only rests: when the user types elsewhere, and
 * when the element has moved away. Browsers tell neither before the pointer moves again.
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

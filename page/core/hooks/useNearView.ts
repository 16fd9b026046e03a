import { type RefObject, startTransition, useEffect, useLayoutEffect, useState } from 'react'

/** Distance from the visible area, in pixels, within which an element counts as near. */
const nearPx = 800

const isNearNow = (element: Element) => {
  const { top, bottom } = element.getBoundingClientRect()
  return bottom > -nearPx && top < window.innerHeight + nearPx
}

/**
 * Whether an element is visible or close to it, so that a long list needn't render the others. An
 * element with the focus always counts as near.
 */
export function useNearView(ref: RefObject<Element | null>): boolean {
  const [isNear, setIsNear] = useState(false)
  // Measured before the first paint, so that nothing flickers.
  useLayoutEffect(() => {
    if (ref.current) setIsNear(isNearNow(ref.current))
  }, [ref])
  useEffect(() => {
    const element = ref.current
    if (!element) return
    const observer = new IntersectionObserver(
      (entries) => {
        // Several changes can arrive at once, the newest last.
        const isNear = !!entries.at(-1)?.isIntersecting || element.contains(document.activeElement)
        // Rendered with low priority, so that scrolling stays smooth.
        startTransition(() => setIsNear(isNear))
      },
      { scrollMargin: `${nearPx}px` },
    )
    observer.observe(element)
    return () => observer.disconnect()
  }, [ref])
  return isNear
}

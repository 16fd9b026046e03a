import { type RefObject, startTransition, useEffect, useLayoutEffect, useState } from 'react'

/** How far from the visible part of what scrolls something counts as near. */
const nearPx = 800

const isNearNow = (element: Element) => {
  const { top, bottom } = element.getBoundingClientRect()
  return bottom > -nearPx && top < window.innerHeight + nearPx
}

/**
 * Whether an element is in sight or will soon be, so that a long list can do without the rest. What
 * has the focus stays near.
 */
export function useNearView(ref: RefObject<Element | null>): boolean {
  const [isNear, setIsNear] = useState(false)
  // Before the first picture, so that nothing flickers.
  useLayoutEffect(() => {
    if (ref.current) setIsNear(isNearNow(ref.current))
  }, [ref])
  useEffect(() => {
    const element = ref.current
    if (!element) return
    const observer = new IntersectionObserver(
      (entries) => {
        // A busy page hears of several changes at once, the newest last.
        const isNear = !!entries.at(-1)?.isIntersecting || element.contains(document.activeElement)
        // Scrolling goes first: it takes a while until the element is in sight.
        startTransition(() => setIsNear(isNear))
      },
      { scrollMargin: `${nearPx}px` },
    )
    observer.observe(element)
    return () => observer.disconnect()
  }, [ref])
  return isNear
}

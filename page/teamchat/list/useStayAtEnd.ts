import { useCallback, useEffect, useLayoutEffect, useRef } from 'react'

/** Who is so near to the end wants to see what comes next. */
const endZone = 80

/**
 * Keeps the list at its end when messages come, and while their pictures load, until the reader
 * scrolls away. Then the reader's line stays where it is.
 */
export function useStayAtEnd(oldestSeq: number | undefined, newestSeq: number | undefined) {
  const view = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const isFollowing = useRef(true)
  /** From the top of the view to the end of the list. */
  const distance = useRef(0)
  const lastTop = useRef(0)

  const look = useCallback(() => {
    const element = view.current
    if (!element) return
    if (isFollowing.current) element.scrollTop = element.scrollHeight
    lastTop.current = element.scrollTop
    distance.current = element.scrollHeight - element.scrollTop
  }, [])

  useLayoutEffect(() => {
    const element = view.current
    if (!oldestSeq || !element || isFollowing.current) return
    // The browser holds a line only below the top of the list, where older messages are asked for.
    element.style.overflowAnchor = 'none'
    element.scrollTop = element.scrollHeight - distance.current
    const frame = requestAnimationFrame(() => {
      element.style.overflowAnchor = ''
    })
    return () => cancelAnimationFrame(frame)
  }, [oldestSeq])
  useLayoutEffect(() => {
    if (newestSeq) look()
  }, [newestSeq, look])
  useEffect(() => {
    if (!view.current || !content.current) return
    const sizes = new ResizeObserver(look)
    sizes.observe(view.current)
    sizes.observe(content.current)
    return () => sizes.disconnect()
  }, [look])

  return {
    view,
    content,

    onScroll({ currentTarget: element }: { currentTarget: HTMLElement }) {
      // Word of the list's own jump to the end may come after it has grown again.
      if (element.scrollTop === lastTop.current) return
      lastTop.current = element.scrollTop
      distance.current = element.scrollHeight - element.scrollTop
      isFollowing.current = distance.current - element.clientHeight <= endZone
    },

    /** For a reader who has opened something, or is led elsewhere. */
    stay: useCallback(() => {
      isFollowing.current = false
      // The browser shifts the list for what is loaded above. That is no return of the reader.
      lastTop.current = view.current?.scrollTop ?? 0
    }, []),

    follow: useCallback(() => {
      isFollowing.current = true
      look()
    }, [look]),
  }
}

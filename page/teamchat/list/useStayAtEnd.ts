import { useCallback, useEffect, useLayoutEffect, useRef } from 'react'

/** Distance from the end in pixels within which the reader still wants to see new messages. */
const endZone = 80

/**
 * Keeps the list scrolled to its end while messages arrive and pictures load, until the reader
 * scrolls up. From then on the messages in view stay in place.
 */
export function useStayAtEnd(oldestSeq: number | undefined, newestSeq: number | undefined) {
  const view = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const isFollowing = useRef(true)
  /** Pixels from the top of the view to the end of the list. */
  const distance = useRef(0)
  const lastTop = useRef(0)

  const update = useCallback(() => {
    const element = view.current
    if (!element) return
    if (isFollowing.current) element.scrollTop = element.scrollHeight
    lastTop.current = element.scrollTop
    distance.current = element.scrollHeight - element.scrollTop
  }, [])

  useLayoutEffect(() => {
    const element = view.current
    if (!oldestSeq || !element || isFollowing.current) return
    // Keeps the position by hand: browsers don't at the very top, where older messages load.
    element.style.overflowAnchor = 'none'
    element.scrollTop = element.scrollHeight - distance.current
    const frame = requestAnimationFrame(() => {
      element.style.overflowAnchor = ''
    })
    return () => cancelAnimationFrame(frame)
  }, [oldestSeq])
  useLayoutEffect(() => {
    if (newestSeq) update()
  }, [newestSeq, update])
  useEffect(() => {
    if (!view.current || !content.current) return
    const sizes = new ResizeObserver(update)
    sizes.observe(view.current)
    sizes.observe(content.current)
    return () => sizes.disconnect()
  }, [update])

  return {
    view,
    content,

    onScroll({ currentTarget: element }: { currentTarget: HTMLElement }) {
      // Ignores the late event of a jump to the end: the list may have grown again since.
      if (element.scrollTop === lastTop.current) return
      lastTop.current = element.scrollTop
      distance.current = element.scrollHeight - element.scrollTop
      isFollowing.current = distance.current - element.clientHeight <= endZone
    },

    /** Stops following new messages, for a reader who expands a message or jumps to one. */
    stay: useCallback(() => {
      isFollowing.current = false
      // Loading older messages shifts the list, which must not count as a return to its end.
      lastTop.current = view.current?.scrollTop ?? 0
    }, []),

    follow: useCallback(() => {
      isFollowing.current = true
      update()
    }, [update]),
  }
}

import { type RefObject, useCallback, useEffect, useRef } from 'react'

const endZone = 200
const readerScrollsFor = 100

const distanceFromEnd = (view: HTMLElement) =>
  view.scrollHeight - view.scrollTop - view.clientHeight

/** The end is a zone: a reader a few lines above it still wants to see what comes next. */
export const isAtEnd = (view: HTMLElement) => distanceFromEnd(view) <= endZone

function holdsSelection(view: HTMLElement) {
  const selection = document.getSelection()
  if (!selection || selection.isCollapsed) return false
  return view.contains(selection.anchorNode) || view.contains(selection.focusNode)
}

/**
 * The browser holds a reader's line in place when something above it changes. At the end there is
 * no such line, and its corrections would pass for the reader's own scrolling.
 */
function keepPlace(view: HTMLElement | null, keep: boolean) {
  if (view) view.style.overflowAnchor = keep ? 'auto' : 'none'
}

interface Options {
  viewportRef: RefObject<HTMLElement | null>
  contentRef: RefObject<HTMLElement | null>
  autoScroll: boolean
  onChange?: (following: boolean) => void
}

/**
 * Keeps a view at the end of growing content until its reader scrolls away, and again once the
 * reader is back. Never moves the text under someone who is scrolling or selecting.
 */
export function useFollowEnd({ viewportRef, contentRef, autoScroll, onChange }: Options) {
  const following = useRef(true)
  const lastTop = useRef(0)
  const readerScrolledAt = useRef(Number.NEGATIVE_INFINITY)

  const jumpToEnd = useCallback(() => {
    const view = viewportRef.current
    if (!view) return
    view.scrollTop = view.scrollHeight
    lastTop.current = view.scrollTop
  }, [viewportRef])

  function setFollowing(follow: boolean) {
    following.current = follow
    if (autoScroll) keepPlace(viewportRef.current, !follow)
    onChange?.(follow)
  }

  useEffect(() => {
    const view = viewportRef.current
    const content = contentRef.current
    if (!autoScroll || !view || !content) return
    keepPlace(view, !following.current)
    const sizes = new ResizeObserver(() => {
      const readerScrolls = performance.now() - readerScrolledAt.current < readerScrollsFor
      if (following.current && !readerScrolls && !holdsSelection(view)) jumpToEnd()
    })
    sizes.observe(content)
    sizes.observe(view)
    return () => sizes.disconnect()
  }, [autoScroll, viewportRef, contentRef, jumpToEnd])

  return {
    isFollowing: () => following.current,
    scrollToEnd() {
      jumpToEnd()
      setFollowing(true)
    },
    onScroll(view: HTMLElement) {
      // Word of the view's own jump to the end may come after the content has grown again.
      if (view.scrollTop === lastTop.current) return
      lastTop.current = view.scrollTop
      // Content that shrinks takes the view along, which is not the reader's doing either.
      if (distanceFromEnd(view) > 1) readerScrolledAt.current = performance.now()
      if (isAtEnd(view) !== following.current) setFollowing(!following.current)
    },
  }
}

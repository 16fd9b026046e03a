import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'

const endZone = 200
const readerScrollsFor = 100
/** Above a question that is shown from its beginning, in pixels. */
const questionMargin = 16
/** Between a turn of the wheel, say, and word of the scrolling that it causes. */
const readerActsFor = 500

const distanceFromEnd = (view: HTMLElement) =>
  view.scrollHeight - view.scrollTop - view.clientHeight

/** The end is a zone: a reader a few lines above it still wants to see what comes next. */
export const isAtEnd = (view: HTMLElement) => distanceFromEnd(view) <= endZone

function holdsSelection(view: HTMLElement) {
  const selection = document.getSelection()
  if (!selection || selection.isCollapsed) return false
  return view.contains(selection.anchorNode) || view.contains(selection.focusNode)
}

/** A question that waits for an answer. */
const question = '[data-question]'

/** Opens something in the text itself. Menus, which open over it, have a popup. */
const opener = '[aria-expanded]:not([aria-haspopup])'

interface Options {
  viewportRef: RefObject<HTMLElement | null>
  contentRef: RefObject<HTMLElement | null>
  autoScroll: boolean
  /** Told true while the end is in view or followed. */
  onChange?: (atEnd: boolean) => void
}

/**
 * Keeps a view at the end of growing content. Its reader decides: following stops with the first
 * scroll upwards and with a click that opens something, and comes back by scrolling down to the end.
 */
export function useFollowEnd({ viewportRef, contentRef, autoScroll, onChange }: Options) {
  const following = useRef(true)
  const told = useRef(true)
  const last = useRef({ top: 0, fromEnd: 0, height: 0, questionEnd: 0 })
  const shownQuestion = useRef<Element>(null)
  const readerActedAt = useRef(Number.NEGATIVE_INFINITY)
  const readerScrolledAt = useRef(Number.NEGATIVE_INFINITY)
  const isOpening = useRef(false)

  function look(view: HTMLElement) {
    const { scrollTop: top, scrollHeight: height } = view
    const questionEnd = view.querySelector(question)?.getBoundingClientRect().bottom ?? 0
    last.current = { top, height, fromEnd: distanceFromEnd(view), questionEnd }
    const atEnd = following.current || last.current.fromEnd <= 1
    if (atEnd === told.current) return
    told.current = atEnd
    onChange?.(atEnd)
  }

  function setFollowing(view: HTMLElement, follow: boolean) {
    following.current = follow
    // The browser holds a reader's line in place when something above it changes. At the end there
    // is no such line, and its corrections would pass for the reader's own scrolling.
    if (autoScroll) view.style.overflowAnchor = follow ? 'none' : 'auto'
    look(view)
  }

  const onResize = useEffectEvent((view: HTMLElement) => {
    // A hidden view has no size, and is shown again as it was.
    if (view.clientHeight === 0) return
    const readerScrolls = performance.now() - readerScrolledAt.current < readerScrollsFor
    if (following.current && !readerScrolls && !holdsSelection(view)) follow(view)
    look(view)
  })

  function follow(view: HTMLElement) {
    const asked = view.querySelector(question)
    const isNew = asked !== shownQuestion.current
    shownQuestion.current = asked
    if (!asked) {
      view.scrollTop = view.scrollHeight
      return
    }
    const { top, bottom, height } = asked.getBoundingClientRect()
    const frame = view.getBoundingClientRect()
    const { questionEnd } = last.current
    if (isNew && height > frame.height) {
      // Whoever is asked reads from the beginning, however harmless the end is.
      view.scrollTop += top - frame.top - questionMargin
      setFollowing(view, false)
    } else if (!isNew && questionEnd > frame.top && questionEnd <= frame.bottom) {
      // The buttons stay where they are, whatever else comes.
      view.scrollTop += bottom - questionEnd
    } else view.scrollTop = view.scrollHeight
  }

  useEffect(() => {
    const view = viewportRef.current
    const content = contentRef.current
    if (!autoScroll || !view || !content) return
    view.style.overflowAnchor = following.current ? 'none' : 'auto'
    const sizes = new ResizeObserver(() => onResize(view))
    sizes.observe(content)
    sizes.observe(view)
    return () => sizes.disconnect()
  }, [autoScroll, viewportRef, contentRef])

  return {
    isFollowing: () => following.current,
    scrollToEnd() {
      const view = viewportRef.current
      if (!view) return
      view.scrollTop = view.scrollHeight
      setFollowing(view, true)
    },
    onScroll(view: HTMLElement) {
      const { top, fromEnd, height } = last.current
      // Word of the view's own jump to the end may come after the content has grown again.
      if (view.scrollTop === top) return
      const distance = distanceFromEnd(view)
      const now = performance.now()
      // Content that shrinks takes the view along, and may have grown again before word of it comes.
      const isReader = now - readerActedAt.current < readerActsFor || view.scrollHeight === height
      if (isReader && distance > 1) readerScrolledAt.current = now
      const isUpwards = isReader && view.scrollTop < top && distance > 1
      // Unlike a reader's way down, the browser's corrections lead no closer to the end.
      const isTowardsEnd = view.scrollTop > top && distance < fromEnd
      // What opens may scroll itself into view.
      if (isOpening.current) look(view)
      else if (isUpwards) setFollowing(view, false)
      else if (isAtEnd(view) ? isTowardsEnd : !autoScroll) setFollowing(view, isAtEnd(view))
      else look(view)
    },
    /** For the wheel, keys, fingers and drags. */
    onReaderAction() {
      readerActedAt.current = performance.now()
    },
    onClick(view: HTMLElement, { target }: { target: EventTarget }) {
      const control = target instanceof Element && target.closest(opener)
      if (!control || !autoScroll) return
      isOpening.current = control.getAttribute('aria-expanded') === 'false'
      if (isOpening.current) setFollowing(view, false)
      requestAnimationFrame(() => {
        // Closed again, it may leave nothing to scroll down to.
        if (!isOpening.current && distanceFromEnd(view) <= 1) setFollowing(view, true)
        isOpening.current = false
      })
    },
  }
}

import { type RefObject, useEffect, useMemo, useRef, useState } from 'react'
import { AppEvents, onAppEvent } from '../../../core/appEvents'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { gentleScroll } from '../../../ui/reducedMotion'
import type { ScrollAreaHandle } from '../../../ui/ScrollArea'
import { getTopInside } from '../../messages/scrollCapsule/scrollMarkers'

const spaceAbovePlan = 96
const scrollDelayMs = 200

/** Scroll state and scroll actions of a conversation. */
export function useScrollJumps(scrollArea: RefObject<ScrollAreaHandle | null>) {
  const header = useRef<HTMLElement>(null)
  const [isFollowing, setIsFollowing] = useState(true)

  const getViewport = useStableCallback(() => scrollArea.current?.viewportRef.current ?? null)
  const scrollTo = (top: number) =>
    scrollArea.current?.scrollToPosition({ top: Math.max(0, top), behavior: gentleScroll() })

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>
    const stop = onAppEvent(AppEvents.SCROLL_CHAT_TO_BOTTOM, () => {
      clearTimeout(timer)
      timer = setTimeout(() => scrollArea.current?.scrollToBottom(), scrollDelayMs)
    })
    return () => {
      stop()
      clearTimeout(timer)
    }
  }, [scrollArea])

  return {
    header,
    isFollowing,
    setIsFollowing,
    getViewport,
    /** The viewport as a ref object, for components that expect one. */
    viewportRef: useMemo(
      () => ({
        get current() {
          return getViewport()
        },
      }),
      [getViewport],
    ),
    /** Scrolls to a position, with room for the sticky header. */
    jumpTo: (top: number) => scrollTo(top - (header.current?.offsetHeight ?? 0)),
    jumpToPlan() {
      const viewport = getViewport()
      const panel = [...(viewport?.querySelectorAll('[data-todo-panel]') ?? [])].at(-1)
      if (viewport && panel) scrollTo(getTopInside(viewport, panel) - spaceAbovePlan)
    },
    onRenderingComplete: useStableCallback(() => {
      if (scrollArea.current?.isFollowing) scrollArea.current.scrollToBottom()
    }),
  }
}

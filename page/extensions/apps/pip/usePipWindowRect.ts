import { type RefObject, useEffect, useMemo, useRef, useState } from 'react'
import { type PipDragHandlers, pipDragHandlers } from './pipDragHandlers'
import {
  clampPipRect,
  defaultPipRect,
  movePipRect,
  type PipHandle,
  type PipRect,
  pipHandles,
  resizePipRect,
} from './pipRect'

/** Last position and size of a floating app, by session id. */
const pipRectBySession = new Map<string, PipRect>()

/** Positions of all apps that float now, in any chat of the window. */
const visibleRects = new Set<RefObject<PipRect>>()
const cascadeStep = 24

/** Offsets a new floating app until it doesn't exactly cover another one. */
function cascade(rect: PipRect): PipRect {
  const isTaken = [...visibleRects].some(({ current: { x, y } }) => x === rect.x && y === rect.y)
  return isTaken ? cascade({ ...rect, x: rect.x - cascadeStep, y: rect.y - cascadeStep }) : rect
}

const clampToWindow = (rect: PipRect) =>
  clampPipRect(rect, { width: window.innerWidth, height: window.innerHeight })

/** Position and size of a floating app, with the handlers that let the user change them. */
export function usePipWindowRect({ active, sessionId }: { active: boolean; sessionId: string }) {
  const [geometry, setGeometry] = useState(defaultPipRect)
  const [wasActive, setWasActive] = useState(false)
  if (active !== wasActive) {
    setWasActive(active)
    if (active)
      setGeometry(clampToWindow(cascade(pipRectBySession.get(sessionId) ?? defaultPipRect)))
  }

  // A ref, since several key or pointer events can come before the next render.
  const newest = useRef(geometry)
  useEffect(() => {
    newest.current = geometry
  }, [geometry])

  const handlers = useMemo(() => {
    const change = (rect: PipRect) => {
      newest.current = rect
      pipRectBySession.set(sessionId, rect)
      setGeometry(rect)
    }
    const resize = pipHandles.map((handle) => [
      handle,
      pipDragHandlers(newest, change, resizePipRect(handle)),
    ])
    return {
      change,
      moveHandlers: pipDragHandlers(newest, change, movePipRect),
      resizeHandlers: Object.fromEntries(resize) as Record<PipHandle, PipDragHandlers>,
    }
  }, [sessionId])

  useEffect(() => {
    if (!active) return
    const keepInWindow = () => handlers.change(clampToWindow(newest.current))
    // The window may have been resized while the chat was hidden.
    keepInWindow()
    visibleRects.add(newest)
    addEventListener('resize', keepInWindow)
    return () => {
      visibleRects.delete(newest)
      removeEventListener('resize', keepInWindow)
    }
  }, [active, handlers])

  const { moveHandlers, resizeHandlers } = handlers
  return { geometry, moveHandlers, resizeHandlers }
}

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

/** Where an app of each session has floated last. */
const pipRectBySession = new Map<string, PipRect>()

/** The places of the apps that float now, in all chats of the window. */
const shownRects = new Set<RefObject<PipRect>>()
const shiftOfNext = 24

/** Moves an app that begins to float off those that would lie exactly under it. */
function shiftOff(rect: PipRect): PipRect {
  const isTaken = [...shownRects].some(({ current: { x, y } }) => x === rect.x && y === rect.y)
  return isTaken ? shiftOff({ ...rect, x: rect.x - shiftOfNext, y: rect.y - shiftOfNext }) : rect
}

const inWindow = (rect: PipRect) =>
  clampPipRect(rect, { width: window.innerWidth, height: window.innerHeight })

/** The place of a floating app, which its user moves and resizes. */
export function usePipWindowRect({ active, sessionId }: { active: boolean; sessionId: string }) {
  const [geometry, setGeometry] = useState(defaultPipRect)
  const [wasActive, setWasActive] = useState(false)
  if (active !== wasActive) {
    setWasActive(active)
    if (active) setGeometry(inWindow(shiftOff(pipRectBySession.get(sessionId) ?? defaultPipRect)))
  }

  // Several keys or moves can come before the next drawing.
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
    const stayInWindow = () => handlers.change(inWindow(newest.current))
    // The window may have changed while the chat was out of sight.
    stayInWindow()
    shownRects.add(newest)
    addEventListener('resize', stayInWindow)
    return () => {
      shownRects.delete(newest)
      removeEventListener('resize', stayInWindow)
    }
  }, [active, handlers])

  const { moveHandlers, resizeHandlers } = handlers
  return { geometry, moveHandlers, resizeHandlers }
}

import type { KeyboardEvent, PointerEvent, RefObject } from 'react'
import type { PipRect, PipTransform } from './pipRect'

const step = 8
const bigStep = 32
const directions: Record<string, [x: number, y: number]> = {
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
}

const viewport = () => ({ width: window.innerWidth, height: window.innerHeight })

/** Lets the user change a rectangle by dragging and with the arrow keys. */
export function pipDragHandlers(
  rect: RefObject<PipRect>,
  setRect: (rect: PipRect) => void,
  transform: PipTransform,
) {
  let start: { x: number; y: number; rect: PipRect } | undefined
  return {
    onPointerDown(event: PointerEvent) {
      if (event.button !== 0) return
      event.preventDefault()
      event.currentTarget.setPointerCapture(event.pointerId)
      start = { x: event.clientX, y: event.clientY, rect: rect.current }
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      if (start) setRect(transform(start.rect, clientX - start.x, clientY - start.y, viewport()))
    },
    onPointerUp({ currentTarget, pointerId }: PointerEvent) {
      if (start) currentTarget.releasePointerCapture(pointerId)
    },
    onLostPointerCapture() {
      start = undefined
    },
    onKeyDown(event: KeyboardEvent) {
      const direction = directions[event.key]
      if (!direction) return
      event.preventDefault()
      const [dx, dy] = direction.map((sign) => sign * (event.shiftKey ? bigStep : step))
      setRect(transform(rect.current, dx ?? 0, dy ?? 0, viewport()))
    },
  }
}
export type PipDragHandlers = ReturnType<typeof pipDragHandlers>

/**
 * The panel of an app that floats over the window: its size, and how far its bottom right corner is
 * shifted from the place where it rests, near the window's own.
 */
export interface PipRect {
  x: number
  y: number
  width: number
  height: number
}

interface Viewport {
  width: number
  height: number
}

export type PipTransform = (rect: PipRect, dx: number, dy: number, viewport: Viewport) => PipRect

export const defaultPipRect: PipRect = { x: 0, y: 0, width: 400, height: 300 }

/** The frame around the panel, which holds the title bar and the handles. */
const margin = { top: 44, side: 12 }
const titleBarTop = 12
/** From the window's right and bottom edges to the resting panel's. The composer stays free. */
const rest = { right: 16, bottom: 140 }

const smallest = defaultPipRect
const clamp = (value: number, least: number, most: number) =>
  Math.min(Math.max(value, least), Math.max(least, most))

/** Where there is no room to choose from, the panel rests. */
const clampShift = (shift: number, least: number, most: number) =>
  least > most ? 0 : clamp(shift, least, most)

/** Keeps the whole frame inside the window. */
export function clampPipRect({ x, y, ...size }: PipRect, viewport: Viewport): PipRect {
  const width = clamp(size.width, smallest.width, viewport.width - 2 * margin.side)
  const height = clamp(size.height, smallest.height, viewport.height - margin.top - margin.side)
  const leastX = width + rest.right + margin.side - viewport.width
  const leastY = height + rest.bottom + margin.top - viewport.height
  return {
    x: clampShift(x, leastX, rest.right - margin.side),
    y: clampShift(y, leastY, rest.bottom - margin.side),
    width,
    height,
  }
}

export const movePipRect: PipTransform = (rect, dx, dy, viewport) =>
  clampPipRect({ ...rect, x: rect.x + dx, y: rect.y + dy }, viewport)

export const pipHandles = [
  'top',
  'right',
  'bottom',
  'left',
  'top-left',
  'top-right',
  'bottom-left',
  'bottom-right',
] as const
export type PipHandle = (typeof pipHandles)[number]

/** Moves the edges that the handle is on; the others stay where they are. */
export const resizePipRect =
  (handle: PipHandle): PipTransform =>
  ({ x, y, width, height }, dx, dy, viewport) => {
    const left = viewport.width - rest.right + x - width
    const top = viewport.height - rest.bottom + y - height
    const next = { x, y, width, height }
    if (handle.includes('left')) {
      next.width = clamp(width - dx, smallest.width, left + width - margin.side)
    }
    if (handle.includes('right')) {
      next.width = clamp(width + dx, smallest.width, viewport.width - margin.side - left)
      next.x += next.width - width
    }
    if (handle.includes('top')) {
      next.height = clamp(height - dy, smallest.height, top + height - margin.top)
    }
    if (handle.includes('bottom')) {
      next.height = clamp(height + dy, smallest.height, viewport.height - margin.side - top)
      next.y += next.height - height
    }
    return clampPipRect(next, viewport)
  }

/** The frame's place in the window, as styles. */
export const pipFrameBox = ({ x, y, width, height }: PipRect) => ({
  right: rest.right - margin.side - x,
  bottom: rest.bottom - margin.side - y,
  width: width + 2 * margin.side,
  height: height + margin.top + margin.side,
})

/** The panel's place in its frame. */
export const pipPanelBox = ({ width, height }: PipRect) => ({
  left: margin.side,
  top: margin.top,
  width,
  height,
})

const thickness = 8
const cornerSize = 24

/** A handle's place in the frame. The title bar belongs to what is resized. */
export function pipHandleRect(handle: PipHandle, { width, height }: PipRect) {
  const [left, top, right, bottom] = [
    margin.side,
    titleBarTop,
    margin.side + width,
    margin.top + height,
  ]
  const [vertical, horizontal] = handle.includes('-') ? handle.split('-') : [handle, handle]
  const x = horizontal === 'left' ? left : right
  const y = vertical === 'top' ? top : bottom
  if (handle.includes('-')) {
    const half = cornerSize / 2
    return { left: x - half, top: y - half, width: cornerSize, height: cornerSize }
  }
  const half = thickness / 2
  const inset = cornerSize / 2
  return handle === 'top' || handle === 'bottom'
    ? { left: left + inset, top: y - half, width: width - cornerSize, height: thickness }
    : { left: x - half, top: top + inset, width: thickness, height: bottom - top - cornerSize }
}

/**
 * Size of a floating app's panel, and the offset of its bottom right corner from the default
 * position near the window's bottom right corner.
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

/** Space around the panel for the title bar and the resize handles, in pixels. */
const margin = { top: 44, side: 12 }
const titleBarTop = 12
/** Default distance from the window's edges, in pixels. Leaves the composer visible. */
const defaultInset = { right: 16, bottom: 140 }

const minSize = defaultPipRect
const clamp = (value: number, min: number, max: number) =>
  Math.min(Math.max(value, min), Math.max(min, max))

/** Returns to the default position when the window is too small for the panel. */
const clampShift = (shift: number, min: number, max: number) =>
  min > max ? 0 : clamp(shift, min, max)

/** Keeps the whole frame inside the window. */
export function clampPipRect({ x, y, ...size }: PipRect, viewport: Viewport): PipRect {
  const width = clamp(size.width, minSize.width, viewport.width - 2 * margin.side)
  const height = clamp(size.height, minSize.height, viewport.height - margin.top - margin.side)
  const minX = width + defaultInset.right + margin.side - viewport.width
  const minY = height + defaultInset.bottom + margin.top - viewport.height
  return {
    x: clampShift(x, minX, defaultInset.right - margin.side),
    y: clampShift(y, minY, defaultInset.bottom - margin.side),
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

/** Moves the edges that the handle belongs to; the others stay in place. */
export const resizePipRect =
  (handle: PipHandle): PipTransform =>
  ({ x, y, width, height }, dx, dy, viewport) => {
    const left = viewport.width - defaultInset.right + x - width
    const top = viewport.height - defaultInset.bottom + y - height
    const next = { x, y, width, height }
    if (handle.includes('left')) {
      next.width = clamp(width - dx, minSize.width, left + width - margin.side)
    }
    if (handle.includes('right')) {
      next.width = clamp(width + dx, minSize.width, viewport.width - margin.side - left)
      next.x += next.width - width
    }
    if (handle.includes('top')) {
      next.height = clamp(height - dy, minSize.height, top + height - margin.top)
    }
    if (handle.includes('bottom')) {
      next.height = clamp(height + dy, minSize.height, viewport.height - margin.side - top)
      next.y += next.height - height
    }
    return clampPipRect(next, viewport)
  }

/** CSS position of the frame in the window. */
export const pipFrameBox = ({ x, y, width, height }: PipRect) => ({
  right: defaultInset.right - margin.side - x,
  bottom: defaultInset.bottom - margin.side - y,
  width: width + 2 * margin.side,
  height: height + margin.top + margin.side,
})

/** CSS position of the panel in its frame. */
export const pipPanelBox = ({ width, height }: PipRect) => ({
  left: margin.side,
  top: margin.top,
  width,
  height,
})

const thickness = 8
const cornerSize = 24

/** Position of a resize handle in the frame. The handles enclose the title bar too. */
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

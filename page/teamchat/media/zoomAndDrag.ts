/** Offset of the picture in pixels, and its zoom factor. */
interface View {
  x: number
  y: number
  scale: number
}

export const wholeView: View = { x: 0, y: 0, scale: 1 }

const perWheelUnit = 0.0015
const [smallest, largest] = [0.4, 4]

export function zoom(view: View, wheelDelta: number): View {
  const scale = Math.min(largest, Math.max(smallest, view.scale - wheelDelta * perWheelUnit))
  return { ...view, scale: Math.round(scale * 1000) / 1000 }
}

/** Drag threshold in pixels: smaller movements count as a click. */
const dragThreshold = 2

export const isDrag = (moved: { x: number; y: number }) =>
  Math.abs(moved.x) > dragThreshold || Math.abs(moved.y) > dragThreshold

/** How a picture lies on the stage. */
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

/** So far a finger may slip, and it is still a click. */
const clickRadius = 2

export const isDrag = (moved: { x: number; y: number }) =>
  Math.abs(moved.x) > clickRadius || Math.abs(moved.y) > clickRadius

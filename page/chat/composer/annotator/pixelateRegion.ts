import type { Point } from './annotation'

/** Pixelates the rectangle between two corners. `cell` is the size of a mosaic tile in pixels. */
export function pixelateRegion(
  surface: CanvasRenderingContext2D,
  from: Point,
  to: Point,
  cell: number,
) {
  const { canvas } = surface
  const [left, right] = span(from.x, to.x, canvas.width)
  const [top, bottom] = span(from.y, to.y, canvas.height)
  const [width, height] = [right - left, bottom - top]
  if (width < 2 || height < 2) return

  const count = (length: number) => Math.max(1, Math.round(length / cell))
  const cells = new OffscreenCanvas(count(width), count(height))
  const mixer = cells.getContext('2d')
  if (!mixer) return
  mixer.imageSmoothingQuality = 'high'
  mixer.drawImage(canvas, left, top, width, height, 0, 0, cells.width, cells.height)
  surface.imageSmoothingEnabled = false
  surface.drawImage(cells, left, top, width, height)
  surface.imageSmoothingEnabled = true
}

/** Sorts two coordinates, rounded and clamped to the canvas. */
function span(a: number, b: number, length: number): [start: number, end: number] {
  const onSurface = (place: number) => Math.min(length, Math.max(0, Math.round(place)))
  return [onSurface(Math.min(a, b)), onSurface(Math.max(a, b))]
}

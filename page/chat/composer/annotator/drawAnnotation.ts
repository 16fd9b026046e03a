/*
 * Draws a single annotation on a canvas in picture pixels. A mosaic returns early because it
 * reworks the pixels already there; the other kinds first share one setup of colour, line width
 * and round ends, then branch by kind. Annotations must therefore be drawn back to front, as a
 * mosaic covers just what was painted before it. Text takes its size from the canvas width, while
 * `scale` widens the lines of the other stroked kinds.
 */
import type { Annotation, Point } from './annotation'
import { nearBlack, white } from './palette'
import { pixelateRegion } from './pixelateRegion'

/** Canvas context to draw on. The canvas is as large as the picture. */
export type Surface = CanvasRenderingContext2D

export const textLineHeight = 1.22
export const textFont = 'system-ui, "PingFang SC", "Microsoft YaHei", "Segoe UI", sans-serif'
/**
 * 2.8 % of the picture's width, but at least 12: a width of 1000 gives 28, a width of 400 gives 11
 * and so 12.
 */
export const getTextSize = (pictureWidth: number) => Math.max(12, Math.round(pictureWidth * 0.028))

/** Outlines that keep white and black text readable on a background of the same colour. */
export const textOutlines: Partial<Record<string, string>> = {
  [white]: 'rgb(0 0 0 / 55%)',
  [nearBlack]: 'rgb(255 255 255 / 75%)',
}

/** `scale` thickens lines on a canvas that is displayed smaller than its pixel size. */
export function drawAnnotation(surface: Surface, annotation: Annotation, scale: number) {
  if (annotation.kind === 'mosaic') {
    const cell = Math.max(4, surface.canvas.width * 0.012)
    pixelateRegion(surface, annotation.from, annotation.to, cell)
    return
  }
  surface.strokeStyle = annotation.color
  surface.fillStyle = annotation.color
  surface.lineWidth = annotation.width * scale
  surface.lineCap = 'round'
  surface.lineJoin = 'round'
  switch (annotation.kind) {
    case 'pen':
      return drawLine(surface, annotation.points)
    case 'arrow':
      drawLine(surface, [annotation.from, annotation.to])
      return drawArrowHead(surface, annotation.from, annotation.to, surface.lineWidth)
    case 'rect': {
      const { from, to } = annotation
      return surface.strokeRect(from.x, from.y, to.x - from.x, to.y - from.y)
    }
    case 'ellipse':
      return drawEllipse(surface, annotation.from, annotation.to)
    case 'text':
      return drawText(surface, annotation)
  }
}

/** With a single point the line shows as a dot. */
function drawLine(surface: Surface, points: readonly Point[]) {
  const [start] = points
  if (!start) return
  surface.beginPath()
  surface.moveTo(start.x, start.y)
  for (const { x, y } of points) surface.lineTo(x, y)
  surface.stroke()
}

const headAngle = Math.PI / 7

function drawArrowHead(surface: Surface, from: Point, to: Point, strokeWidth: number) {
  const direction = Math.atan2(to.y - from.y, to.x - from.x)
  const length = Math.max(10, strokeWidth * 3.2)
  // Measured back from the tip, so the head grows with the line: a stroke of 6 gives 19.2, a
  // stroke of 3 gives the minimum of 10.
  const back = (angle: number) => ({
    x: to.x - length * Math.cos(direction + angle),
    y: to.y - length * Math.sin(direction + angle),
  })
  // The shaft is stroked by now, so this thins just the head.
  surface.lineWidth = Math.max(1, strokeWidth * 0.8)
  drawLine(surface, [back(headAngle), to, back(-headAngle)])
}

function drawEllipse(surface: Surface, from: Point, to: Point) {
  // `ellipse` throws on a negative radius, and a flat drag would give 0.
  const radius = (a: number, b: number) => Math.max(1, Math.abs(b - a) / 2)
  const [x, y] = [(from.x + to.x) / 2, (from.y + to.y) / 2]
  surface.beginPath()
  surface.ellipse(x, y, radius(from.x, to.x), radius(from.y, to.y), 0, 0, 2 * Math.PI)
  surface.stroke()
}

function drawText(
  surface: Surface,
  { at, text, color }: { at: Point; text: string; color: string },
) {
  const size = getTextSize(surface.canvas.width)
  const outline = textOutlines[color]
  surface.font = `600 ${size}px ${textFont}`
  surface.textBaseline = 'top'
  // Replaces the width set from the annotation; a text size of 28 gives an outline of 3.92.
  surface.lineWidth = Math.max(2, size * 0.14)
  if (outline) surface.strokeStyle = outline
  text.split('\n').forEach((line, index) => {
    const y = at.y + index * size * textLineHeight
    // Stroked first so that the fill covers the inner half of the outline and the letters keep
    // their weight.
    if (outline) surface.strokeText(line, at.x, y)
    surface.fillText(line, at.x, y)
  })
}

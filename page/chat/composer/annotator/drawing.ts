/*
 * Holds the annotator's state as plain values; a change returns a new drawing and leaves the old
 * one as it was. A drag runs through `beginMark`, `extendMark` and `finishMark`, and reaches the
 * annotations only in the last step. A text waits in `entry` until the tool changes, another text
 * begins or `finishEntry` is called. Undo and redo move annotations between two stacks whose tops
 * are at the end.
 */
import type { Annotation, Mark, Point } from './annotation'
import { type AnnotationTool, colors, widths } from './palette'

/** State of the annotator: chosen tool, finished annotations and those in progress. */
export interface Drawing {
  tool: AnnotationTool
  color: string
  width: number
  /** Back to front. */
  annotations: readonly Annotation[]
  /** Annotations that redo restores, starting with the last one. */
  undone: readonly Annotation[]
  /** Annotation that is being dragged. */
  mark?: Mark
  /** Text that is being written. */
  entry?: { at: Point; text: string }
}

export const emptyDrawing: Drawing = {
  tool: 'pen',
  color: colors[0],
  width: widths[1],
  annotations: [],
  undone: [],
}

/**
 * Anything new empties `undone`, since redoing older annotations on top of it would mix up their
 * order.
 */
const add = (drawing: Drawing, annotation: Annotation): Drawing => ({
  ...drawing,
  annotations: [...drawing.annotations, annotation],
  undone: [],
})

/**
 * The entry is dropped even when blank; otherwise it becomes a text in the colour and width chosen
 * now, not when writing began.
 */
export function finishEntry({ entry, ...drawing }: Drawing): Drawing {
  const text = entry?.text.trim()
  if (!entry || !text) return drawing
  const { color, width } = drawing
  return add(drawing, { kind: 'text', at: entry.at, text, color, width })
}

export const chooseTool = (drawing: Drawing, tool: AnnotationTool): Drawing => ({
  ...finishEntry(drawing),
  tool,
})

export function beginMark(drawing: Drawing, at: Point): Drawing {
  const { tool, color, width } = drawing
  switch (tool) {
    case 'text':
      return { ...finishEntry(drawing), entry: { at, text: '' } }
    case 'pen':
      return { ...drawing, mark: { kind: tool, points: [at], color, width } }
    case 'mosaic':
      return { ...drawing, mark: { kind: tool, from: at, to: at } }
    default:
      return { ...drawing, mark: { kind: tool, from: at, to: at, color, width } }
  }
}

export function extendMark(drawing: Drawing, to: Point): Drawing {
  const { mark } = drawing
  if (!mark) return drawing
  // Shapes keep just their start and latest point, while the pen collects the whole path.
  if (mark.kind !== 'pen') return { ...drawing, mark: { ...mark, to } }
  return { ...drawing, mark: { ...mark, points: [...mark.points, to] } }
}

export function finishMark({ mark, ...drawing }: Drawing): Drawing {
  return mark && isWorthKeeping(mark) ? add(drawing, mark) : drawing
}

/**
 * A pen mark needs a second point; the other shapes must reach the minimum in one direction, so an
 * arrow of 4 by 0 is kept.
 */
function isWorthKeeping(mark: Mark): boolean {
  if (mark.kind === 'pen') return mark.points.length > 1
  const { from, to } = mark
  const minDrag = mark.kind === 'mosaic' ? 6 : 4
  return Math.max(Math.abs(to.x - from.x), Math.abs(to.y - from.y)) >= minDrag
}

export function undo(drawing: Drawing): Drawing {
  const last = drawing.annotations.at(-1)
  if (!last) return drawing
  const annotations = drawing.annotations.slice(0, -1)
  return { ...drawing, annotations, undone: [...drawing.undone, last] }
}

export function redo(drawing: Drawing): Drawing {
  const last = drawing.undone.at(-1)
  if (!last) return drawing
  const annotations = [...drawing.annotations, last]
  return { ...drawing, annotations, undone: drawing.undone.slice(0, -1) }
}

/**
 * Empties `undone` as well, so neither undo nor redo brings anything back; a text in progress
 * stays.
 */
export const clear = ({ mark: _mark, ...drawing }: Drawing): Drawing => ({
  ...drawing,
  annotations: [],
  undone: [],
})

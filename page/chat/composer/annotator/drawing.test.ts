/*
 * Checks the drawing state as pure functions, without a canvas or React: the tests chain calls
 * that take a drawing and return the next one. The cases cover which drags are kept, how redo
 * behaves after new drawing or clearing, and when a text in progress becomes an annotation.
 */
import { expect, test } from 'vitest'
import {
  beginMark,
  chooseTool,
  clear,
  type Drawing,
  emptyDrawing,
  extendMark,
  finishMark,
  redo,
  undo,
} from './drawing'
import type { AnnotationTool } from './palette'

/**
 * Plays a whole drag from (10, 10) with a single move, so a pen mark ends up with two points.
 */
function drag(drawing: Drawing, tool: AnnotationTool, x: number, y: number) {
  const begun = beginMark(chooseTool(drawing, tool), { x: 10, y: 10 })
  return finishMark(extendMark(begun, { x: 10 + x, y: 10 + y }))
}

// The longer of the two distances counts: 3 by -10 passes the minimum of 4, while 5 by 5 misses
// the mosaic's 6.
test.each([
  { tool: 'rect', x: 3, y: -3, kept: 0 },
  { tool: 'rect', x: 3, y: -10, kept: 1 },
  { tool: 'mosaic', x: 5, y: 5, kept: 0 },
  { tool: 'mosaic', x: -6, y: 0, kept: 1 },
  { tool: 'pen', x: 1, y: 0, kept: 1 },
] as const)(
  'a drag by $x, $y with the tool "$tool" leaves $kept annotations',
  ({ tool, x, y, kept }) => {
    expect(drag(emptyDrawing, tool, x, y).annotations).toHaveLength(kept)
  },
)

test('a click with the pen leaves nothing', () => {
  expect(finishMark(beginMark(emptyDrawing, { x: 1, y: 1 })).annotations).toEqual([])
})

const kinds = ({ annotations }: Drawing) => annotations.map(({ kind }) => kind)

test('redo restores undone annotations in order, until something new is drawn', () => {
  const drawn = drag(drag(emptyDrawing, 'arrow', 20, 20), 'ellipse', 20, 20)
  const undone = undo(undo(drawn))
  expect(kinds(redo(undone))).toEqual(['arrow'])
  expect(redo(redo(undone)).annotations).toEqual(drawn.annotations)
  expect(kinds(redo(drag(undone, 'pen', 5, 5)))).toEqual(['pen'])
  expect(kinds(redo(clear(undo(drawn))))).toEqual([])
})

test('a text that is being written is kept when the user changes the tool or clicks elsewhere', () => {
  const writing = beginMark(chooseTool(emptyDrawing, 'text'), { x: 5, y: 5 })
  // The spaces and the line break at the ends must go, the inner line break must stay.
  const written = { ...writing, entry: { at: { x: 5, y: 5 }, text: ' Look\nhere \n' } }
  const text = expect.objectContaining({ kind: 'text', at: { x: 5, y: 5 }, text: 'Look\nhere' })
  expect(chooseTool(written, 'pen').annotations).toEqual([text])
  const next = beginMark(written, { x: 50, y: 50 })
  expect([next.annotations, next.entry]).toEqual([[text], { at: { x: 50, y: 50 }, text: '' }])
  expect(chooseTool(next, 'pen')).toMatchObject({ annotations: [text], tool: 'pen' })
})

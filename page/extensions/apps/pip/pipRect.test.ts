import { expect, test } from 'vitest'
import {
  clampPipRect,
  defaultPipRect,
  movePipRect,
  type PipRect,
  pipFrameBox,
  pipHandleRect,
  resizePipRect,
} from './pipRect'

const viewport = { width: 1000, height: 700 }
const rect = (change: Partial<PipRect>): PipRect => ({ ...defaultPipRect, ...change })

test.each([
  ['rests where it was put', rect({}), viewport, rect({})],
  ['stops at the right edge', rect({ x: 500 }), viewport, rect({ x: 4 })],
  ['stops at the top', rect({ y: -900 }), viewport, rect({ y: -216 })],
  ['stops at the left and the bottom', rect({ x: -900, y: 500 }), viewport, { x: -572, y: 128 }],
  ['rests in a window too small for it', rect({ x: -50 }), { width: 380, height: 700 }, rect({})],
  ['shrinks with the window', rect({ width: 900 }), { width: 600, height: 700 }, { width: 576 }],
])('a floating app %s', (_does, from, window, expected) => {
  expect(clampPipRect(from, window)).toMatchObject(expected)
  expect(movePipRect({ ...from, x: from.x - 7 }, 7, 0, window)).toMatchObject(expected)
})

/** Position of the panel's edges in the window. */
function edges({ x, y, width, height }: PipRect) {
  const [right, bottom] = [viewport.width - 16 + x, viewport.height - 140 + y]
  return { left: right - width, top: bottom - height, right, bottom }
}

test.each([
  ['left', 50, 9, { left: 300 }],
  ['left', 500, 0, { left: 400 }],
  ['left', -900, 0, { left: 12 }],
  ['top', 9, -50, { top: 150 }],
  ['top', 0, -900, { top: 44 }],
  ['right', 50, 9, { right: 850 }],
  ['right', 900, 0, { right: 988 }],
  ['bottom', 9, 900, { bottom: 688 }],
  ['bottom-right', 30, 20, { right: 830, bottom: 520 }],
  ['top-left', 30, -20, { left: 280, top: 180 }],
] as const)('the %s handle, pulled by %i and %i, moves only its edges', (handle, dx, dy, moved) => {
  const from = { x: -184, y: -60, width: 550, height: 300 }
  expect(edges(from)).toEqual({ left: 250, top: 200, right: 800, bottom: 500 })
  expect(edges(resizePipRect(handle)(from, dx, dy, viewport))).toEqual({ ...edges(from), ...moved })
})

test('handles lie on the edges of the frame, title bar included', () => {
  expect(pipFrameBox(defaultPipRect)).toEqual({ right: 4, bottom: 128, width: 424, height: 356 })
  const places = (['top', 'right', 'bottom', 'left', 'top-left', 'bottom-right'] as const).map(
    (handle) => Object.values(pipHandleRect(handle, defaultPipRect)),
  )
  expect(places).toEqual([
    [24, 8, 376, 8],
    [408, 24, 8, 308],
    [24, 340, 376, 8],
    [8, 24, 8, 308],
    [0, 0, 24, 24],
    [400, 332, 24, 24],
  ])
})

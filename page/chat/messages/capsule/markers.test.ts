import { expect, test } from 'vitest'
import { layoutMarkers, type ScrollMarker, thinMarkers } from './markers'

const at = (...ratios: number[]): ScrollMarker[] =>
  ratios.map((ratio, anchor) => ({ anchor, ratio, top: ratio * 1000, preview: '' }))

test('a crowded track keeps the first and the last and some between them', () => {
  const markers = at(...Array.from({ length: 20 }, (_, index) => index / 19))
  const kept = thinMarkers(markers, 138).map(({ anchor }) => anchor)
  expect(kept).toEqual([0, 1, 3, 4, 5, 6, 8, 9, 10, 11, 13, 14, 15, 16, 18, 19])
})

test.each([
  { why: 'apart', ratios: [0, 0.5, 1], positions: [0, 18, 36] },
  { why: 'pushed up from the end', ratios: [0.99, 1, 1], positions: [18, 27, 36] },
  { why: 'pushed down from the start', ratios: [0, 0, 0], positions: [0, 9, 18] },
])('markers never cover one another: $why', ({ ratios, positions }) => {
  expect(layoutMarkers(at(...ratios), 36).map(Math.round)).toEqual(positions)
})

import { expect, test, vi } from 'vitest'
import {
  collectUserMessageMarkers,
  layoutMarkers,
  type ScrollMarker,
  thinMarkers,
} from './scrollMarkers'

const at = (...ratios: number[]): ScrollMarker[] =>
  ratios.map((ratio, anchor) => ({ anchor, ratio, top: ratio * 1000, preview: '' }))

test('the preview of a marker contains only the text of the message', () => {
  document.body.innerHTML = `<div data-message-role="user" data-message-index="4">
    <div class="markdown"><p>Tidy up,</p><p><b>all</b> of it</p></div><time>9:26 AM</time></div>`
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 9, 9))
  const [marker] = collectUserMessageMarkers(document.body)
  expect(marker).toMatchObject({ anchor: 4, preview: 'Tidy up, all of it' })
})

test('with too many markers, the first, the last and an even selection between them remain', () => {
  const markers = at(...Array.from({ length: 20 }, (_, index) => index / 19))
  const kept = thinMarkers(markers, 138).map(({ anchor }) => anchor)
  expect(kept).toEqual([0, 1, 3, 4, 5, 6, 8, 9, 10, 11, 13, 14, 15, 16, 18, 19])
})

test.each([
  { why: 'apart', ratios: [0, 0.5, 1], positions: [0, 18, 36] },
  { why: 'pushed up from the end', ratios: [0.99, 1, 1], positions: [18, 27, 36] },
  { why: 'pushed down from the start', ratios: [0, 0, 0], positions: [0, 9, 18] },
])('markers do not overlap: $why', ({ ratios, positions }) => {
  expect(layoutMarkers(at(...ratios), 36).map(Math.round)).toEqual(positions)
})

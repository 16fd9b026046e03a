import { expect, test } from 'vitest'
import { createStandstill } from './standstill'

const [here, lower] = [
  { x: 10, y: 10 },
  { x: 10, y: 60 },
]

type Look = [now: number, place?: typeof here, isMovedByUser?: boolean]

test.each<[string, Look[], takesClick: boolean]>([
  ['has just come', [[0, here]], false],
  [
    'came 600 ms ago',
    [
      [0, here],
      [600, here],
    ],
    false,
  ],
  [
    'came 700 ms ago',
    [
      [0, here],
      [700, here],
    ],
    true,
  ],
  [
    'has moved under the pointer',
    [
      [0, lower],
      [900, lower],
      [901, here],
    ],
    false,
  ],
  [
    'creeps',
    [
      [0, here],
      [400, { x: 10, y: 12 }],
      [800, { x: 10, y: 14 }],
    ],
    false,
  ],
  ['was covered until now', [[0, here], [900], [901, here]], false],
  ['is covered', [[0, here], [900]], false],
  [
    'stands still again',
    [
      [0, lower],
      [900, here],
      [1600, here],
    ],
    true,
  ],
  [
    'moves because the user types',
    [
      [0, here],
      [700, lower, true],
    ],
    true,
  ],
  ['comes while the user types', [[0], [700, here, true]], false],
  ['was clicked before it was last seen', [[0], [500, here], [400, here]], false],
])('a button that %s', (_case, looks, takesClick) => {
  const follow = createStandstill()
  expect(looks.map(([now, place, isMovedByUser]) => follow(place, now, isMovedByUser)).at(-1)).toBe(
    takesClick,
  )
})

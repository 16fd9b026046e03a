import { expect, test } from 'vitest'
import { findAvailableModes, findEffectiveModes, mcpAppSizeStyle } from './displayModes'

test.each([
  [
    ['pip', 'inline'],
    ['inline', 'pip'],
    ['inline', 'pip'],
  ],
  // It gets no buttons, but may ask for any.
  [undefined, [], ['inline', 'fullscreen', 'pip']],
])('an app that declares %j is offered %j and may have %j', (declared, offered, available) => {
  expect(findEffectiveModes(declared)).toEqual(offered)
  expect(findAvailableModes('inline', declared)).toEqual(available)
  expect(findAvailableModes('standalone', declared)).toEqual(['fullscreen'])
})

test.each([
  ['inline', 300, 0, { width: 300 }],
  ['fullscreen', 300, 200, { width: 300, height: 200 }],
  ['standalone', 300, 200, { width: 300, height: 200 }],
  ['pip', 300, 200, { width: 300, maxHeight: 200 }],
  ['pip', 300, 0, undefined],
  ['inline', 0, 200, undefined],
] as const)('%s has the space of %i by %i as %j', (mode, width, height, space) => {
  expect(mcpAppSizeStyle(mode, width, height)).toEqual(space)
})

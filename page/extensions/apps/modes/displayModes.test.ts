import { expect, test } from 'vitest'
import { findAvailableModes, findEffectiveModes, mcpAppSizeStyle } from './displayModes'

test.each([
  [
    ['pip', 'inline'],
    ['inline', 'pip'],
    ['inline', 'pip'],
  ],
  // An app that declares no modes gets no buttons, but may request any mode.
  [undefined, [], ['inline', 'fullscreen', 'pip']],
])('an app declaring %j has buttons for %j and may use %j', (declared, offered, available) => {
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
] as const)('in mode %s a size of %i by %i is reported as %j', (mode, width, height, space) => {
  expect(mcpAppSizeStyle(mode, width, height)).toEqual(space)
})

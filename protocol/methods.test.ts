/*
 * Checks that each key in `methods` equals its wire path in camel case, so `config/read-all` must
 * be listed as `configReadAll`.
 */
import { expect, test } from 'vitest'
import { wirePrefix } from './method'
import { methods } from './methods'

test('every method is named after its path on the wire', () => {
  const named = Object.entries(methods).map(([name, { wire }]) => [
    name,
    wire.slice(wirePrefix.length).replace(/[/-]./g, (start) => start.charAt(1).toUpperCase()),
  ])
  expect(named.filter(([name, fromWire]) => name !== fromWire)).toEqual([])
})

/*
 * Pins the conversion between typed text and stored numbers in both directions: rounding,
 * clamping, the percentage scale and the fallbacks.
 */
import { expect, test } from 'vitest'
import { agentLimits, readNumber, showNumber } from './agentLimits'

const { turns, threshold, cutoff } = agentLimits

// The limits apply before the division by 100: "99.95" becomes 99 and then 0.99, while "0.5" rises
// to 1 and gives 0.01.
test.each([
  [turns, '0', 1],
  [turns, '12.6', 13],
  [turns, '20000', 10_000],
  [turns, '1.500', 1500],
  [turns, 'many', 1],
  [threshold, '0.5', 0.01],
  [threshold, '99.95', 0.99],
  [threshold, '85.5', 0.855],
  [threshold, '80.1', 0.801],
])('for %o the text "%s" stores %d', (setting, text, stored) => {
  expect(readNumber(setting, text)).toBe(stored)
})

// A stored text such as '500' shows the initial 1000, as only real numbers count. The cutoff has
// no initial value, so it shows blank.
test.each([
  [threshold, 0.8, '80'],
  [threshold, 0.855, '85.5'],
  [threshold, undefined, '80'],
  [turns, '500', '1000'],
  [cutoff, undefined, ''],
])('%o shows %j as "%s"', (setting, stored, text) => {
  expect(showNumber(setting, stored)).toBe(text)
})

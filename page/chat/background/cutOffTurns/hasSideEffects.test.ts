import { expect, test } from 'vitest'
import { agent, call, user } from '../testConversation'
import { hasSideEffects } from './hasSideEffects'

test.each([
  ['developer__shell', true],
  ['files__read_output', true],
  ['read_output', false],
  ['Search_and_replace_write', false],
  ['memory__lookup', false],
])('calling %s has side effects: %s', (name, expected) => {
  expect(hasSideEffects([agent(call('delete')), user('Go'), agent(call(name))])).toBe(expected)
})

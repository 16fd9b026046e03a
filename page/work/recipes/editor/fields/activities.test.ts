/*
 * Checks that the message entry is told apart from the buttons, moves to the front when written,
 * and disappears when empty.
 */
import { expect, test } from 'vitest'
import { listButtons, readMessage, withMessage } from './activities'

test('the message of a list is found in any case, and written as its first entry', () => {
  const activities = ['Go', 'MESSAGE:Hi', 'message:Old']
  expect([readMessage(activities), listButtons(activities)]).toEqual(['Hi', ['Go']])
  expect(withMessage(activities, ' New')).toEqual(['message: New', 'Go'])
  expect(withMessage(activities, '')).toEqual(['Go'])
})

/*
 * Checks when a downloaded release may be asked about and when the reminder callback runs. Fake
 * timers let half an hour pass at once, and the helper collects the reminded versions in an array
 * that the tests compare after moving the clock.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { InstallReminders } from './installReminders'

const minute = 60_000

function createReminders() {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const reminded: string[] = []
  return { reminded, reminders: new InstallReminders((version) => reminded.push(version)) }
}

test('the user is asked once, and again after a snooze', () => {
  const { reminders, reminded } = createReminders()
  expect(reminders.shouldAsk('5.0.0')).toBe(true)
  expect(reminders.shouldAsk('5.0.0')).toBe(false)

  // Without a number of minutes the snooze lasts 30, so minute 29 is still too early and the next
  // one fires the timer.
  reminders.later('5.0.0', undefined)
  vi.advanceTimersByTime(29 * minute)
  expect(reminders.shouldAsk('5.0.0')).toBe(false)
  vi.advanceTimersByTime(minute)
  expect(reminded).toEqual(['5.0.0'])
  expect(reminders.shouldAsk('5.0.0')).toBe(true)
  expect(reminders.shouldAsk('5.0.0')).toBe(false)
})

test('a snooze does not delay a newer release', () => {
  const { reminders, reminded } = createReminders()
  reminders.later('5.0.0', 30)
  expect(reminders.shouldAsk('5.1.0')).toBe(true)
  vi.advanceTimersByTime(30 * minute)
  expect(reminded).toEqual([])
})

test('a snooze that ended while the computer slept is noticed at the next check', () => {
  const { reminders, reminded } = createReminders()
  reminders.later('5.0.0', 30)
  // This moves the clock without firing timers, as sleep does, so only the explicit check can
  // notice the end.
  vi.setSystemTime(Date.now() + 31 * minute)
  reminders.remindIfDue()
  expect(reminded).toEqual(['5.0.0'])
})

test.each([
  [0, 30],
  [-5, 30],
  ['10', 30],
  [0.2, 1],
  [90, 90],
])('a snooze of %s minutes lasts %s minutes', (minutes, expected) => {
  const { reminders } = createReminders()
  expect(reminders.later('5.0.0', minutes).until - Date.now()).toBe(expected * minute)
})

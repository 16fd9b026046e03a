/*
 * Drives the cron picker as a user would and checks the expression, the description and the
 * validity it reports. `Owner` plays the parent: it stores what the picker reports and renders it,
 * where `reported` reads it back. The tests cover edits that must leave other settings alone, the
 * half-typed states of the hour field, and input that must be reported as invalid.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { CronPicker } from './CronPicker'

afterEach(cleanup)

/**
 * Shared by the tests and not reset between them, so assertions look only at the last call.
 */
const isValid = vi.fn()
const field = (name: string) => screen.getByLabelText(name)
const state = () => screen.getByRole('status').textContent

/** Stores the reported expression, and passes a new but equal `schedule` object on each render. */
function Owner({ cron }: { cron?: string }) {
  // Storing a report renders the owner again with the same `cron`, which must not discard the
  // user's edits.
  const [reported, setReported] = useState('')
  return (
    <IntlProvider locale="en">
      <CronPicker schedule={cron ? { cron } : null} onChange={setReported} isValid={isValid} />
      <code data-testid="cron">{reported}</code>
    </IntlProvider>
  )
}
const reported = () => screen.getByTestId('cron').textContent

test('editing a field keeps the other settings', async () => {
  const { rerender } = render(<Owner cron="15 30 9 * * 1" />)
  expect([field('Every'), field('on'), field('Hour'), field('Minute')]).toMatchObject([
    { value: 'week' },
    { value: '1' },
    { value: '9' },
    { value: '30' },
  ])
  expect(reported()).toBe('15 30 9 * * 1')
  expect(state()).toBe('At 09:30:15 AM, only on Monday')

  const user = userEvent.setup()
  await user.tripleClick(field('Hour'))
  await user.keyboard('10')
  await user.tripleClick(field('Minute'))
  await user.keyboard('5')
  // The minute is padded to "05" on input, while the second 15 and Monday stay as they were.
  expect(reported()).toBe('15 05 10 * * 1')
  await user.selectOptions(field('AM/PM'), 'PM')
  // Custom starts from the expression built so far, where 10 PM has become hour 22.
  await user.selectOptions(field('Every'), 'Custom cron')
  expect(field('Cron expression')).toHaveProperty('value', '15 05 22 * * 1')

  // A different `cron` from the parent replaces the edited settings, including the custom period.
  rerender(<Owner cron="0 0 14 * * *" />)
  expect(field('Every')).toHaveProperty('value', 'day')
})

test('the hour can be cleared and retyped, and stays AM', async () => {
  render(<Owner cron="0 0 2 * * *" />)
  await userEvent.click(field('Hour'))
  // An empty hour isn't passed on, so the schedule keeps 2 until the 9 arrives.
  await userEvent.keyboard('{Backspace}')
  expect(field('Hour')).toHaveProperty('value', '')
  await userEvent.keyboard('9')
  expect(reported()).toBe('0 0 9 * * *')
  // "99" is no hour, so the schedule stays at 9, and leaving the field drops the typed text.
  await userEvent.keyboard('9{Tab}')
  expect(field('Hour')).toHaveProperty('value', '9')
  await userEvent.tripleClick(field('Hour'))
  await userEvent.keyboard('16')
  expect(reported()).toBe('0 0 16 * * *')
  expect([field('Hour'), field('AM/PM')]).toMatchObject([{ value: '4' }, { value: 'PM' }])
  await userEvent.tripleClick(field('Hour'))
  await userEvent.keyboard('0')
  expect(reported()).toBe('0 0 0 * * *')
  // The text is now "09". The "0" had set midnight, which is AM, but the field remembers the PM
  // from before typing, so 9 becomes 21.
  await userEvent.keyboard('9')
  expect(reported()).toBe('0 0 21 * * *')
})

// The day faults come from the picker's own range check, which allows 30 for the default quarter.
// Blank text has its own message, and the last two faults are errors thrown while describing the
// expression.
test.each([
  ['Month', 'on day', '', 'Day must be between 1 and 31'],
  ['Quarter', 'on day', '0', 'Day must be between 1 and 30'],
  ['Custom cron', 'Cron expression', ' ', 'Cron expression cannot be empty'],
  ['Custom cron', 'Cron expression', '0 0 0 0 9 * *', 'Expected 5 or 6 fields'],
  ['Custom cron', 'Cron expression', '0 0 25 * * *', 'hours part must be >= 0 and <= 23'],
])('the period %s with %s "%s" is invalid', async (period, name, text, fault) => {
  render(<Owner />)
  // Valid at first, so the final `false` must come from the edit.
  expect(isValid).toHaveBeenLastCalledWith(true)
  await userEvent.selectOptions(field('Every'), period)
  fireEvent.change(field(name), { target: { value: text } })
  expect(state()).toBe(fault)
  expect(isValid).toHaveBeenLastCalledWith(false)
})

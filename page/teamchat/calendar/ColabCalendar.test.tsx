/*
 * Tests the month arithmetic and the splitting of details directly, and the calendar through its
 * rendered page. Before each rendered test the platform is stubbed so that a month request stays
 * pending until the test answers it, which lets a test choose the order of the replies. The clock
 * is fixed as well, so the calendar opens on March 2026.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../testPlatform'
import { ColabCalendar } from './ColabCalendar'
import { monthGrid, shiftMonth } from './month'
import { splitDayDetails } from './splitDayDetails'

// Columns: month, empty cells before the 1st, days, weeks. Weeks start on Monday: 1 August 2026 is
// a Saturday, so 5 empty cells and 31 days make 36, which needs 6 weeks.
test.each([
  ['2026-02', 6, 28, 5],
  ['2027-02', 0, 28, 4],
  ['2028-02', 1, 29, 5],
  ['2026-08', 5, 31, 6],
])('%s begins behind %i empty cells and has %i days in %i weeks', (month, empty, days, weeks) => {
  const cells = monthGrid(month).flat()
  expect(cells.findIndex(Boolean)).toBe(empty)
  expect(cells.filter(Boolean)).toHaveLength(days)
  expect(cells).toHaveLength(weeks * 7)
})

test('months continue across years', () => {
  expect([shiftMonth('2026-01', -1), shiftMonth('2026-12', 1)]).toEqual(['2025-12', '2027-01'])
})

// The blank entry counts nowhere, "6" is over the limit of five, and the last picture is
// recognised despite its trailing space.
test("an item's details are split into first texts, further texts and pictures", () => {
  const details = ['1', ' ', '图片', '2', '3', '4', '5', '6', '图片 ']
  expect(splitDayDetails(details)).toEqual({
    texts: ['1', '2', '3', '4', '5'],
    hiddenCount: 1,
    imageCount: 2,
  })
})

const person = (uid: string, items: unknown[] = []) => ({ uid, name: uid, items })
const onClose = vi.fn()
/** Resolves the calendar requests, in the order in which they were made. */
let answers: ((days: object) => void)[]

beforeEach(() => {
  // Months count from 0, so this is 20 March. Only `Date` is faked; real timers keep running.
  vi.useFakeTimers({ now: new Date(2026, 2, 20), toFake: ['Date'] })
  answers = []
  stubPlatform({
    'calendar.month': () =>
      new Promise((resolve) => answers.push((days) => resolve({ days, stats: { people: 1 } }))),
  })
  render(
    <IntlProvider locale="en">
      <ColabCalendar convId="g" title="Trucks" onClose={onClose} />
    </IntlProvider>,
  )
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * Runs inside `act` so that the state updates caused by the reply are rendered before the test
 * goes on.
 */
const answer = (load: number, days: object) => act(async () => answers[load]?.(days))
const pressEscape = () => fireEvent.keyDown(document.body, { key: 'Escape' })

// Request 0 is for March and request 1 for April. The late March reply also carries an April day,
// because otherwise the April grid would not show its data even if it were wrongly accepted.
test('a late response for another month is ignored', async () => {
  fireEvent.click(screen.getByTitle('Next month'))
  await answer(1, { '2026-04-01': [person('April')] })
  await answer(0, { '2026-03-01': [person('March')], '2026-04-01': [person('March')] })
  expect(screen.queryAllByText('March')).toEqual([])
  screen.getByText('April')
})

test("a day's tooltip lists what each person did", async () => {
  const items = [{ label: 'Visit', n: 2 }, 'damaged', { label: 'Call' }]
  await answer(0, { '2026-03-02': [{ ...person('Mei', items), region: 'Lima' }, { name: 'Tom' }] })
  const cell = screen.getByRole('cell', { name: /Mei/ })
  // The cell has a tooltip only while the pointer is over it.
  fireEvent.pointerEnter(cell)
  expect(cell.title).toBe('Mei · Lima：Visit×2 Call\nTom：')
})

test('Escape closes one level at a time', async () => {
  // Three people are one more than a cell shows, so the button for the rest appears and "c" can be
  // reached only through the drawer.
  await answer(0, { '2026-03-02': ['a', 'b', 'c'].map((uid) => person(uid)) })
  fireEvent.click(screen.getByTestId('cal-more-2026-03-02'))
  fireEvent.click(screen.getByTestId('cal-day-person-c'))
  screen.getByTestId('cal-person-detail-c')
  pressEscape()
  screen.getByTestId('cal-day-person-c')
  pressEscape()
  expect(screen.queryByTestId('cal-day-drawer')).toBeNull()
  expect(onClose).not.toHaveBeenCalled()
  pressEscape()
  expect(onClose).toHaveBeenCalledOnce()
})

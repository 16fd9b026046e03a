import { expect, test } from 'vitest'
import { detectCompletedScheduleRuns, parseSchedules, scheduleTitle } from './scheduledRuns'

/** Compares schedule files one after another. Returns the announced schedules for each. */
function announcedRuns(...files: object[][]): string[][] {
  let lastRuns = new Map<string, string>()
  return files.map((records) => {
    const schedules = parseSchedules(JSON.stringify(records))
    const { completed, next } = detectCompletedScheduleRuns(schedules, lastRuns)
    lastRuns = next
    return completed.map(({ id }) => id)
  })
}

test.each([
  ['another run', [{ id: 'a', last_run: '1' }], [{ id: 'a', last_run: '2' }], ['a']],
  ['no run', [{ id: 'a', last_run: '1' }], [{ id: 'a', last_run: '1' }], []],
  ['the first run', [{ id: 'a' }], [{ id: 'a', last_run: '1' }], ['a']],
  ['a paused schedule', [{ id: 'a' }], [{ id: 'a', last_run: '1', paused: true }], []],
  ['an unknown schedule', [{ id: 'a' }], [{ id: 'b', last_run: '1' }], []],
  ['a removed last run', [{ id: 'a', last_run: '1' }], [{ id: 'a' }], []],
])('%s', (_case, before, after, announced) => {
  expect(announcedRuns(before, after, after)).toEqual([[], announced, []])
})

test.each(['', '{}', '[{"last_run":"1"}, null, 3]'])('%j holds no schedules', (text) => {
  expect(parseSchedules(text)).toEqual([])
})

test.each([
  ['version: 1\r\ntitle: "Daily report"\r\nprompt: x', 'Daily report'],
  [`title: '${'long'.repeat(30)}'`, 'long'.repeat(20)],
  ['title:\nprompt: x', 'backup'],
  [undefined, 'backup'],
])('the title of a schedule comes from its recipe: %j', (recipe, title) => {
  const [schedule] = parseSchedules('[{"id":"1","source":"/jobs/backup.yml"}]')
  expect(schedule && scheduleTitle(schedule, recipe)).toBe(title)
})

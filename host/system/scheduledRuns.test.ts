import { expect, test } from 'vitest'
import { detectCompletedScheduleRuns, parseSchedules, scheduleTitle } from './scheduledRuns'

/** Looks at one schedule file after another and answers what each look would announce. */
function look(...files: object[][]): string[][] {
  let lastRuns = new Map<string, string>()
  return files.map((records) => {
    const schedules = parseSchedules(JSON.stringify(records))
    const { completed, next } = detectCompletedScheduleRuns(schedules, lastRuns)
    lastRuns = next
    return completed.map(({ id }) => id)
  })
}

test.each([
  ['a run again', [{ id: 'a', last_run: '1' }], [{ id: 'a', last_run: '2' }], ['a']],
  ['no run', [{ id: 'a', last_run: '1' }], [{ id: 'a', last_run: '1' }], []],
  ['the first run', [{ id: 'a' }], [{ id: 'a', last_run: '1' }], ['a']],
  ['a paused schedule', [{ id: 'a' }], [{ id: 'a', last_run: '1', paused: true }], []],
  ['a schedule new to us', [{ id: 'a' }], [{ id: 'b', last_run: '1' }], []],
  ['a forgotten run', [{ id: 'a', last_run: '1' }], [{ id: 'a' }], []],
])('%s', (_case, before, after, announced) => {
  expect(look(before, after, after)).toEqual([[], announced, []])
})

test.each(['', '{}', '[{"last_run":"1"}, null, 3]'])('%j holds no schedules', (text) => {
  expect(parseSchedules(text)).toEqual([])
})

test.each([
  ['version: 1\r\ntitle: "Daily report"\r\nprompt: x', 'Daily report'],
  [`title: '${'long'.repeat(30)}'`, 'long'.repeat(20)],
  ['title:\nprompt: x', 'backup'],
  [undefined, 'backup'],
])('a schedule is called by its recipe: %j', (recipe, title) => {
  const [schedule] = parseSchedules('[{"id":"1","source":"/jobs/backup.yml"}]')
  expect(schedule && scheduleTitle(schedule, recipe)).toBe(title)
})

/*
 * Checks the rail's small label functions and the member order against one fixed moment. Records
 * pass through the real reply parsers, so the tests also depend on what those fill in for absent
 * fields.
 */
import { createIntl } from 'react-intl'
import { expect, test } from 'vitest'
import { replies } from '../client/records'
import { sortColabMembers } from '../members/sortColabMembers'
import { dueLabel } from './dueLabel'
import { fileExpiryLabel } from './fileExpiryLabel'
import { memberRoleLine } from './memberRoleLine'
import { parseTaskContent } from './parseTaskContent'
import { presenceLabel } from './presenceLabel'

const intl = createIntl({ locale: 'en' })
/**
 * 20 March at 15:30 local time, as months count from zero. The afternoon hour matters: a task due
 * at 23:00 the evening before is less than a day late, yet must read as one day overdue.
 */
const now = new Date(2026, 2, 20, 15, 30).getTime()

const members = (...members: object[]) => replies.members.parse({ members }).members
const member = (change: object) => members(change)[0] ?? expect.fail()

test.each([
  ['2026-03-19 23:00', 'Overdue 1d', 'danger'],
  ['2026-03-20', 'Due today', 'warn'],
  ['2026-03-21', 'Due tomorrow', 'warn'],
  ['2026-03-27', 'Due in 7d', 'muted'],
  ['2026-03-28', '03-28', 'muted'],
  ['after lunch', 'after lunch', 'muted'],
])('a task for %s reads "%s"', (date, text, tone) => {
  expect(dueLabel(date, now, intl)).toEqual({ text, tone })
})

// Covers mentions with ASCII and full-width colons. A `###` at the very start is kept, because
// cutting there would leave no text.
test.each([
  ['@王敏 @mei: #拜访 Agree on a date', '拜访', 'Agree on a date'],
  ['@王敏：请联系客户', '', '请联系客户'],
  ['Send the figures ### {"id":3}', '', 'Send the figures'],
  ['### draft', '', '### draft'],
  [' ', '', ''],
])('the task "%s" is tagged "%s" and says "%s"', (content, tag, text) => {
  expect(parseTaskContent(content)).toEqual({ tag, text })
})

// 900 and 901 lie on either side of the usual window; the last case has a window of its own.
test.each([
  [{ qem_seen_ago: null }, 'No report yet'],
  [{ qem_seen_ago: 900 }, 'QEM online'],
  [{ qem_seen_ago: 901 }, '15 min ago'],
  [{ qem_seen_ago: 7200 }, '2 h ago'],
  [{ qem_seen_ago: 61, online_window_sec: 60 }, '1 min ago'],
])('%j reads "%s"', (change, label) => {
  expect(presenceLabel(member(change), intl)).toBe(label)
})

test.each([
  [{ role: 'owner', region: '中国 · 上海 · 浦东' }, '上海·浦东 · Group owner'],
  [{ role: 'owner' }, 'Group owner'],
  [{ region: 'Singapore' }, 'Singapore'],
])('%j has the role line "%s"', (change, line) => {
  expect(memberRoleLine(member(change), 'Group owner')).toBe(line)
})

// 周 is given before 陈 but expected after it, so the members in between are sorted too.
test('the owner comes first, and platform staff last', () => {
  const sorted = sortColabMembers(
    members(
      { name: '安', role_label: '平台运营' },
      { name: '周' },
      { name: '陈' },
      { name: '张', role: 'owner' },
    ),
  )
  expect(sorted.map(({ name }) => name).join('')).toBe('张陈周安')
})

// The first two cases lie one minute either side of `now`, and the third shows the flag beating a
// later date. The empty label needs `/^$/`, since an empty string would match any label.
test.each([
  [{ expire_at: '2026-03-20 15:31:00' }, 'Expires in 1d'],
  [{ expire_at: '2026-03-20 15:29:00' }, /^Expired/],
  [{ expire_at: '2026-04-20 15:29:00', expired: true }, /^Expired/],
  [{ expire_at: 'some day' }, /^$/],
])('a file with %j is marked %s', (change, label) => {
  const [file = expect.fail()] = replies.files.parse({ files: [change] }).files
  expect(fileExpiryLabel(file, now, intl)).toMatch(label)
})

import { expect, onTestFinished, test, vi } from 'vitest'
import { toSessionListItem } from '../../core/session/sessionList'
import { groupSessionsByDate } from './groupSessionsByDate'

/** Parses a local time, so that the test passes in any time zone. */
const at = (text: string) => new Date(text).toISOString()
const session = (sessionId: string, updatedAt: string, lastMessageAt?: string) =>
  toSessionListItem({
    ...{ sessionId, cwd: '/', updatedAt: updatedAt && at(updatedAt) },
    _meta: { lastMessageAt: lastMessageAt && at(lastMessageAt) },
  })

test('sessions are grouped by the day of their last message', () => {
  const groups = groupSessionsByDate(
    [
      session('march', '2026-03-03T12:00'),
      session('late', '2026-03-09T08:00', '2026-03-08T23:59'),
      session('today', '2026-03-09T00:00'),
      session('no message', '2026-03-08T00:00'),
      session('last year', '2025-03-03T12:00'),
      session('unknown', ''),
    ],
    new Date('2026-03-09T10:00'),
  )
  expect(groups.map(({ label, sessions }) => [label, ...sessions.map(({ id }) => id)])).toEqual([
    ['Today', 'today'],
    ['Yesterday', 'late', 'no message'],
    ['Tuesday, March 3', 'march'],
    ['March 3, 2025', 'last year'],
    [expect.stringContaining('19'), 'unknown'],
  ])
})

test('days keep their names when the computer travels to another time zone', () => {
  onTestFinished(() => void vi.unstubAllEnvs())
  for (const zone of ['Pacific/Kiritimati', 'Pacific/Pago_Pago']) {
    vi.stubEnv('TZ', zone)
    const [group] = groupSessionsByDate([session('s', '2026-03-03T12:00')], new Date('2026-03-09'))
    expect(group?.label).toBe('Tuesday, March 3')
  }
})

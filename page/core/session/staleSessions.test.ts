/*
 * Checks which empty sessions count as abandoned, by changing one bare session item per row and
 * comparing it with a fixed time.
 */
import { expect, test } from 'vitest'
import { toSessionListItem } from './sessionList'
import { findStaleEmptySessions } from './staleSessions'

const now = Date.parse('2026-03-01T12:00:00Z')
const ago = (minutes: number) => new Date(now - minutes * 60_000).toISOString()

// 31 and 29 minutes lie on either side of the default limit of 30. The later date counts, so a
// touch 5 minutes ago outweighs a creation 90 minutes ago.
test.each([
  ['is old', true, { updatedAt: ago(31) }],
  ['is new', false, { updatedAt: ago(29) }],
  ['was touched lately', false, { updatedAt: ago(5), createdAt: ago(90) }],
  ['tells only when it was made', true, { createdAt: ago(40) }],
  ['tells no time', false, { updatedAt: 'unknown' }],
  ['has messages', false, { updatedAt: ago(90), messageCount: 2 }],
  ['has a name', false, { updatedAt: ago(90), userSetName: true }],
  ['runs a recipe', false, { updatedAt: ago(90), hasRecipe: true }],
  ['belongs to a schedule', false, { updatedAt: ago(90), sessionType: 'scheduled' }],
])('an empty session that %s is abandoned: %s', (_case, isStale, changes) => {
  const session = { ...toSessionListItem({ sessionId: 'a', cwd: '/' }), ...changes }
  expect(findStaleEmptySessions([session], now)).toHaveLength(isStale ? 1 : 0)
})

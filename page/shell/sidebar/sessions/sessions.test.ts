import { expect, test } from 'vitest'
import { duplicateNameRanks } from '../../../core/session/duplicateNameRanks'
import { groupSessionsByProject } from './groupAndSortSessions'
import type { NavSession } from './navSession'

const session = (id: string, change: Partial<NavSession> = {}): NavSession => ({
  id,
  name: id,
  workingDir: '/work',
  updatedAt: '2025-01-01T00:00:00Z',
  createdAt: '2025-01-01T00:00:00Z',
  ...change,
})

test.each<[string, Partial<NavSession>, path: string, label: string]>([
  ['a folder', { workingDir: ' C:\\work\\proj\\ ' }, 'C:\\work\\proj', 'proj'],
  ['the root folder', { workingDir: '/' }, '/', '/'],
  ['no folder', { workingDir: ' ' }, '', 'Unknown'],
  ['a watch name', { name: ' QEM-VORRA · 1', sessionType: 'gateway' }, '\0vorra', 'QEM-VORRA'],
  ['the type gateway', { sessionType: 'gateway' }, '\0wechat', 'WeChat'],
  ['the type cli', { sessionType: 'cli' }, '\0cli', 'QEM-CLI'],
])('the group of a session with %s', (_case, change, path, label) => {
  expect(groupSessionsByProject([session('a', change)])).toMatchObject([{ path, label }])
})

test('groups and sessions are sorted newest first, and folders of the same name show their parent', () => {
  const groups = groupSessionsByProject([
    session('old', { workingDir: '/a/app', updatedAt: '2025-01-02T00:00:00Z' }),
    session('chat', { workingDir: '/x/WeChat' }),
    session('gateway', { sessionType: 'gateway' }),
    session('newest', { workingDir: '/b/app', lastMessageAt: '2025-02-01T00:00:00Z' }),
    session('new', { workingDir: '/a/app/', updatedAt: '2025-01-03T00:00:00Z' }),
  ])
  const shown = groups.map(({ label, sessions }) => [label, ...sessions.map(({ id }) => id)])
  expect(shown).toEqual([
    ['b/app', 'newest'],
    ['a/app', 'new', 'old'],
    ['x/WeChat', 'chat'],
    ['WeChat', 'gateway'],
  ])
})

test('sessions with the same name are numbered by their last activity', () => {
  const ranks = duplicateNameRanks([
    session('unreadable', { name: 'Report', updatedAt: '' }),
    session('second', { name: 'Report ', updatedAt: '2025-01-02T00:00:00Z' }),
    session('first', { name: 'Report', lastMessageAt: '2025-01-03T00:00:00Z' }),
    session('other'),
  ])
  expect(Object.fromEntries(ranks)).toEqual({ first: 1, second: 2, unreadable: 3 })
})

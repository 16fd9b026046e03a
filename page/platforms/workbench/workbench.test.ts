/*
 * Checks which built-in Aqo pages different users get, and how menus sent by the platform or a Hox
 * site are converted. The functions under test work on plain values, so nothing is rendered or
 * mocked.
 */
import { expect, test } from 'vitest'
import type { AqoUser } from '../../../bridge/records/aqo'
import { aqoWorkbenchPageGroups } from './aqoPages'
import { toHoxWorkbenchGroups } from './hoxPages'
import { toAqoWorkbenchGroups } from './remoteAqoMenu'

// Each case has a name, a user and the expected page ids by group title.
test.each<[string, AqoUser, Record<string, string[]>]>([
  [
    'somebody of the platform with two duties',
    { role: 'platform', duty: 'support, finance' },
    {
      审核与运营: ['registrations', 'feedback', 'audit', 'tickets'],
      财务: ['contracts', 'withdraw', 'deposits', 'retention'],
    },
  ],
  ['whoever is under review', { role: 'partner', status: 'pending' }, { 账户: ['profile'] }],
  [
    'a delivery partner',
    { role: 'fde' },
    {
      交付: ['tasks', 'deliveries'],
      学习: ['learn', 'class'],
      账户: ['wallet', 'welcome', 'profile'],
    },
  ],
])('%s sees the pages of that part', (_who, user, pages) => {
  const shown = aqoWorkbenchPageGroups(user).map(({ title, items }) => [
    title,
    items.map(({ id }) => id),
  ])
  // Compared as an object, the groups may come in any order, but the ids within a group must keep
  // theirs.
  expect(Object.fromEntries(shown)).toEqual(pages)
})

test('platform staff without a named duty see all pages', () => {
  // The blanks around the comma don't count as duties, so the fallback to `admin` applies.
  const groups = aqoWorkbenchPageGroups({ role: 'platform', duty: ' ,' })
  // This is the number of rows in `platformPages` and has to change with it.
  expect(groups.flatMap(({ items }) => items)).toHaveLength(19)
})

test('a platform menu may lack fields and link to other servers', () => {
  const items = [{ key: 'leads', path: '/leads' }, { url: 'https://docs.test' }]
  const groups = toAqoWorkbenchGroups({ groups: [{ title: 'Empty', items: [] }, { items }] })
  // The id ends in 1 because the dropped empty group held index 0. `toEqual` ignores properties
  // that are undefined, so the first page needs no `url` here.
  expect(groups).toEqual([
    {
      id: 'remote-1',
      title: '',
      items: [
        { id: 'leads', label: 'leads', icon: '', path: '/leads' },
        {
          id: 'https://docs.test',
          label: '',
          icon: '',
          path: 'https://docs.test',
          url: 'https://docs.test',
        },
      ],
    },
  ])
  expect(toAqoWorkbenchGroups({ groups: 'none' })).toEqual([])
})

test('a site menu may have unknown icons and sections without pages', () => {
  const items = [
    { path: '/a', label: 'A', icon: 'cpu' },
    { path: '/b', label: 'B', icon: 'new' },
  ]
  // The second section has no pages and the third isn't an object, so just the first survives.
  const sections = [{ key: 'k', title: 'T', items }, { key: 'empty', items: [] }, 'nonsense']
  expect(toHoxWorkbenchGroups(sections)).toMatchObject([
    { id: 'k', items: [{ id: '/a', icon: '🏭' }, { icon: '•' }] },
  ])
})

import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'
import type { PlatformAnswer } from './aqoRequests'
import { deriveStage } from './deriveStage'
import { WatchProfiles } from './watchProfile'

test.each([
  [undefined, {}, 'unknown'],
  [{ role: 'partner', status: 'Pending' }, { hasContract: true }, 'restricted'],
  [{ role: 'fde', level: ' l2 delivery' }, {}, 'L2'],
  [{ role: 'fde', level_code: 'l3', level: 'L2' }, {}, 'L3'],
  [{ role: 'fde', level: 'L9' }, {}, 'L1'],
  [{ role: 'partner' }, { hasContract: true, hasApprovedLead: false }, 'C2'],
  [{ role: 'partner' }, { hasApprovedLead: true }, 'C1'],
  [{ role: 'guest' }, {}, 'unknown'],
])('the user %j with the facts %j is in the stage %s', (user, facts, stage) => {
  expect(deriveStage(user, facts)).toBe(stage)
})

const leads = (...statuses: string[]): PlatformAnswer => ({
  status: 200,
  ok: true,
  data: { leads: statuses.map((status) => ({ status })) },
  raw: '',
})

test('a profile follows its user through the stages and is stored', async () => {
  const folder = testFolder()
  const tell = vi.fn()
  const call = vi.fn<() => Promise<PlatformAnswer>>()
  const client = { user: { id: 'mei.1', role: 'partner', has_contract: false }, call }
  const profiles = new WatchProfiles(folder, client, tell)

  // The request for deals is repeated until it succeeds once; here the first one fails.
  call.mockRejectedValueOnce(new Error('offline')).mockResolvedValue(leads('new', 'expired'))
  await profiles.refresh(2)
  expect(profiles.getCurrent()).toMatchObject({ stage: 'C0', history: [], facts: { unread: 2 } })
  await profiles.refresh(2)
  await profiles.refresh(2)
  expect(call).toHaveBeenCalledTimes(2)
  expect(tell).toHaveBeenCalledTimes(2)
  expect(profiles.getCurrent()).toMatchObject({ stage: 'C1', history: [{ stage: 'C0' }] })

  await Promise.all([profiles.addLoop(' Call Ada '), profiles.addLoop('Call Ada')])
  await profiles.bind({ userId: 'mei.1', sessionId: 's', recipeId: 'r' })
  expect(readdirSync(folder)).toEqual(['mei1.json'])
  const kept = JSON.parse(readFileSync(join(folder, 'mei1.json'), 'utf8'))
  expect(kept).toEqual(profiles.getCurrent())
  expect(kept).toMatchObject({ openLoops: [{ text: 'Call Ada' }], sessionId: 's' })

  // An earlier version stored these values in another form.
  writeFileSync(
    join(folder, 'mei1.json'),
    JSON.stringify({ ...kept, facts: { unread: 2, level: null, rating: '4.9' } }),
  )
  const next = new WatchProfiles(folder, client, tell)
  await next.refresh(2)
  expect(next.getCurrent()).toMatchObject({ openLoops: [{ text: 'Call Ada' }], sessionId: 's' })

  // A different user, whose id leads to the same file name, gets a new profile.
  const other = new WatchProfiles(folder, { user: { id: 'mei1' }, call }, tell)
  await other.refresh(0)
  expect(other.getCurrent()).toMatchObject({ stage: 'unknown', openLoops: [] })
})

import { expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import {
  deleteSchedule,
  listScheduleSessions,
  listSchedules,
  pauseSchedule,
} from './schedulesClient'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
stubBridge()

const method = (name: string) => `_qem/unstable/schedules/${name}`
const job = (id: string) => ({
  id,
  source: '/r.yaml',
  cron: '',
  currentlyRunning: false,
  paused: false,
})
const count = (name: string) => backend.paramsOf(method(name)).length

test('concurrent callers share a request, except after a change', async () => {
  const answer = backend.hold(method('list'))
  const before = [listSchedules(), listSchedules()]
  await vi.waitUntil(() => count('list') === 1)

  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers[method('delete')] = () => {
    throw new Error('no')
  }
  await expect(deleteSchedule('a')).rejects.toThrow()
  const alsoBefore = listSchedules()
  await pauseSchedule('a')
  backend.answers[method('list')] = () => ({ jobs: [job('new')] })
  expect(await listSchedules()).toMatchObject([{ id: 'new' }])

  answer({ jobs: [job('old')] })
  const lists = await Promise.all([...before, alsoBefore])
  expect(lists.map(([first]) => first?.id)).toEqual(['old', 'old', 'old'])
  expect(count('list')).toBe(2)
})

test('only requests for the same schedule and limit are shared', async () => {
  backend.answers[method('sessions/list')] = () => ({ sessions: [] })
  await Promise.all([
    listScheduleSessions('a', 20),
    listScheduleSessions('a', 20),
    listScheduleSessions('a', 10),
    listScheduleSessions('b', 20),
  ])
  expect(count('sessions/list')).toBe(3)
})

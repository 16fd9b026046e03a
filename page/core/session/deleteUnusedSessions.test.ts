import { beforeEach, expect, test, vi } from 'vitest'
import { createDraftStorage } from '../drafts/draftStorage'
import { chatQueueStore } from '../queue/chatQueueStore'
import { append, createQueuedMessage, send } from '../queue/queueChanges'
import { createTestBackend, stubBridge } from '../testBackend'
import { deleteStaleSessions, findStaleEmptySessions } from './deleteUnusedSessions'
import { toSessionListItem } from './sessionList'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const now = Date.parse('2026-03-01T12:00:00Z')
const ago = (minutes: number) => new Date(now - minutes * 60_000).toISOString()

beforeEach(() => void stubBridge())

test.each([
  ['is old', true, ago(31), {}],
  ['is new', false, ago(29), {}],
  ['was touched lately', false, ago(5), { createdAt: ago(90) }],
  ['has only a creation time', true, undefined, { createdAt: ago(40) }],
  ['has no valid time', false, 'unknown', {}],
  ['has messages', false, ago(90), { messageCount: 2 }],
  ['has no message count', false, ago(90), { messageCount: undefined }],
  ['has a name', false, ago(90), { userSetName: true }],
  ['runs a recipe', false, ago(90), { hasRecipe: true }],
  ['belongs to a schedule', false, ago(90), { sessionType: 'scheduled' }],
])('an empty session that %s is abandoned: %s', (_case, isStale, updatedAt, meta) => {
  const info = { sessionId: 'a', cwd: '/', updatedAt, _meta: { messageCount: 0, ...meta } }
  expect(findStaleEmptySessions([toSessionListItem(info)], now)).toHaveLength(isStale ? 1 : 0)
})

test('an old empty chat is kept if it has a draft, or a queued or sent message', async () => {
  const _meta = { messageCount: 0 }
  backend.answers['session/list'] = () => ({
    sessions: ['drafted', 'queued', 'sent', 'unused'].map((sessionId) => ({
      ...{ sessionId, cwd: '/', updatedAt: ago(90), _meta },
    })),
  })
  createDraftStorage('closed').write('draft.drafted', 'Half a page')
  chatQueueStore.update('queued', append(createQueuedMessage({ msg: 'Later', images: [] })))
  const message = createQueuedMessage({ msg: 'Hello', images: [] })
  chatQueueStore.update('sent', send({ ...message, earlierCopies: 0 }))
  await deleteStaleSessions()
  expect(backend.paramsOf('session/delete')).toEqual([{ sessionId: 'unused' }])
})

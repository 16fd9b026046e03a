import { expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../testBackend'
import { listRecentSessions } from './sessionList'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

/** Sessions of a type, one for each hour of a day, newest first. */
const day = (sessionType: string, length: number, date: string) =>
  Array.from({ length }, (_, at) => ({
    sessionId: `${sessionType} ${at}`,
    cwd: '/',
    updatedAt: `${date}T${String(23 - at).padStart(2, '0')}:00:00Z`,
    _meta: { sessionType },
  }))

test.each([
  // An hourly schedule has run since the last chat.
  { chats: 8, runs: 5 },
  { chats: 2, runs: 8 },
  { chats: 0, runs: 10 },
])(
  'of ten recent sessions, runs take $runs places beside $chats chats',
  async ({ chats, runs }) => {
    stubBridge()
    const sessions = [...day('scheduled', 24, '2026-03-04'), ...day('user', chats, '2026-03-03')]
    backend.answers['session/list'] = ({ _meta }) => ({
      sessions: sessions.filter((session) =>
        (_meta as { types: string[] }).types.includes(session._meta.sessionType),
      ),
    })
    const recent = await listRecentSessions(10)
    expect(recent).toHaveLength(10)
    expect(recent.filter(({ sessionType }) => sessionType === 'scheduled')).toHaveLength(runs)
    expect(recent[0]?.id).toBe('scheduled 0')
  },
)

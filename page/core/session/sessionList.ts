import { type ListSessionsMeta, readSessionMeta } from '../../../protocol/acpMeta'
import type { SessionInfo } from '../../../protocol/records/sessions'
import { getAcpClient } from '../acp/connection'
import { listAppSessions } from './heldSessions'
import { compareActivity } from './lastActivity'

/** A session as lists show it. */
export interface SessionListItem {
  id: string
  name: string
  workingDir: string
  updatedAt: string
  messageCount: number
  /** Whether the backend reports zero messages. False if it reports no count. */
  isEmpty: boolean
  lastMessageAt?: string
  createdAt: string
  archivedAt?: string
  projectId?: string
  providerId?: string
  modelId?: string
  userSetName?: boolean
  hasRecipe?: boolean
  sessionType?: string
  isRunning: boolean
}

export function toSessionListItem(info: SessionInfo): SessionListItem {
  const { createdAt, messageCount, isRunning = false, ...meta } = readSessionMeta(info._meta)
  return {
    id: info.sessionId,
    name: info.title ?? '',
    workingDir: info.cwd,
    updatedAt: info.updatedAt ?? '',
    messageCount: messageCount ?? 0,
    isEmpty: messageCount === 0,
    lastMessageAt: meta.lastMessageAt,
    createdAt: createdAt ?? info.updatedAt ?? '',
    archivedAt: meta.archivedAt,
    projectId: meta.projectId,
    providerId: meta.providerId,
    modelId: meta.modelId,
    userSetName: meta.userSetName,
    hasRecipe: meta.hasRecipe,
    sessionType: meta.sessionType,
    isRunning,
  }
}

const ownTypes = ['user', 'scheduled', 'gateway', 'cli']

async function list(cursor: string | undefined, _meta: ListSessionsMeta) {
  const { connection } = await getAcpClient()
  const { sessions, nextCursor } = await connection.agent.request('session/list', { cursor, _meta })
  const ofApps = await listAppSessions()
  const listed = sessions.filter(({ sessionId }) => !ofApps.includes(sessionId))
  return { sessions: listed.map(toSessionListItem), nextCursor: nextCursor ?? null }
}

interface ListOptions {
  /** Includes the sessions of other ACP clients. */
  includeAcp?: boolean
  keyword?: string
}

export const listSessionsPage = (
  cursor?: string | null,
  { includeAcp = false, keyword = '' }: ListOptions = {},
) =>
  list(cursor ?? undefined, {
    types: includeAcp ? [...ownTypes, 'acp'] : ownTypes,
    query: keyword.trim() || undefined,
  })

/** Runs of schedules among the recent sessions, as long as there are enough others. */
const mostRuns = 5

/** An hourly schedule alone could fill the list, so the user's own chats come first. */
export async function listRecentSessions(limit: number): Promise<SessionListItem[]> {
  if (limit <= 0) return []
  const { sessions } = await list(undefined, { types: ownTypes })
  const recent = sessions.slice(0, limit)
  const runs = recent.filter(({ sessionType }) => sessionType === 'scheduled')
  if (runs.length <= mostRuns) return recent
  const chatTypes = ownTypes.filter((type) => type !== 'scheduled')
  const chats = (await list(undefined, { types: chatTypes })).sessions.slice(0, limit - mostRuns)
  return [...chats, ...runs.slice(0, limit - chats.length)].sort(compareActivity)
}

export async function getSessionInfo(sessionId: string): Promise<SessionListItem> {
  const { qem } = await getAcpClient()
  return toSessionListItem((await qem.sessionInfo_unstable({ sessionId })).session)
}

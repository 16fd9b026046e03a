import { randomBytes } from 'node:crypto'
import { rmSync, statSync } from 'node:fs'
import { z } from 'zod'
import { count, textMap } from '../../../protocol/kinds'
import { wireExtensionConfig } from '../../../protocol/records/extensions'
import { recipe } from '../../../protocol/records/recipes'
import type { SessionInfo } from '../../../protocol/records/sessions'
import { errorCode, namesIn } from '../state/files'
import { recordFile } from '../state/recordFile'
import { sessionGone, sessionPath, sessionsFolder } from './files'
import { type HistoryEvent, readHistory, removeHistory, textOf } from './history'

export const sessionRecord = z.object({
  id: z.string(),
  cwd: z.string(),
  title: z.string().default(''),
  userSetName: z.boolean().default(false),
  type: z.enum(['user', 'scheduled', 'gateway', 'cli', 'acp', 'subagent']),
  createdAt: z.string(),
  updatedAt: z.string(),
  lastMessageAt: z.string().optional(),
  lastMessageSnippet: z.string().optional(),
  messageCount: count.default(0),
  archivedAt: z.string().optional(),
  projectId: z.string().optional(),
  scheduleId: z.string().optional(),
  /** Id of the backend process that plays a turn of this session. */
  runner: count.optional(),
  providerId: z.string(),
  modelId: z.string(),
  thinkingEffort: z.string(),
  systemPrompt: z.string().optional(),
  extensions: z.array(wireExtensionConfig),
  recipe: recipe.optional(),
  recipeValues: textMap.optional(),
  usage: z
    .object({ context: count, input: count, output: count, cost: z.number() })
    .default({ context: 0, input: 0, output: 0, cost: 0 }),
})
export type SessionRecord = z.output<typeof sessionRecord>

type NewSession = Omit<z.input<typeof sessionRecord>, 'id' | 'createdAt' | 'updatedAt'>

export function createSession(session: NewSession): SessionRecord {
  const now = new Date().toISOString()
  const id = `${now.slice(0, 10).replaceAll('-', '')}_${randomBytes(6).toString('hex')}`
  const record = { ...session, id, createdAt: now, updatedAt: now }
  return recordFile(sessionPath(record.id, 'json'), sessionRecord, record).change(
    (stored) => stored,
  )
}

const sessionFile = (id: string) => {
  const path = sessionPath(id, 'json')
  return recordFile(
    path,
    z.unknown().transform((stored) => {
      if (stored === null) throw sessionGone(id)
      return sessionRecord.parse(stored)
    }),
    null,
  )
}

export const readSession = (id: string): SessionRecord => sessionFile(id).read()

export const changeSession = (
  id: string,
  change: (session: SessionRecord) => void,
): SessionRecord =>
  sessionFile(id).change((session) => {
    change(session)
    session.updatedAt = new Date().toISOString()
    return session
  })

export function removeSession(id: string): void {
  rmSync(sessionPath(id, 'json'), { force: true })
  removeHistory(id)
}

const listed = new Map<string, { state: string; session: SessionRecord }>()

/** Caches parsed session files until they change, since long lists are read page by page. */
function readListed(id: string): SessionRecord {
  const { ino, mtimeMs } = statSync(sessionPath(id, 'json'))
  const state = `${ino} ${mtimeMs}`
  const known = listed.get(id)
  if (known?.state === state) return known.session
  const session = readSession(id)
  listed.set(id, { state, session })
  return session
}

/** Most recently changed first. */
export function listSessions(): SessionRecord[] {
  return sessionIds()
    .flatMap((id) => {
      try {
        return [readListed(id)]
      } catch {
        return [] // Deleted meanwhile, or not a valid session file.
      }
    })
    .sort((a, b) => compareText(b.updatedAt, a.updatedAt) || compareText(a.id, b.id))
}

const compareText = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0)

const sessionIds = (): string[] =>
  namesIn(sessionsFolder).flatMap((name) => /^([\w-]+)\.json$/.exec(name)?.[1] ?? [])

/** Updates what lists show of a session (message count, last message) from its history. */
export function summariseSession(id: string): SessionRecord {
  const events = readHistory(id)
  const last = events.at(-1)
  return changeSession(id, (session) => {
    session.messageCount = new Set(events.map((event) => event.messageId)).size
    session.lastMessageAt = last && new Date(last.created * 1000).toISOString()
    session.lastMessageSnippet = lastText(events)?.replace(/\s+/g, ' ').trim().slice(0, 120)
  })
}

const lastText = (events: HistoryEvent[]) =>
  textOf(events.findLast((event) => textOf(event)?.trim() !== undefined))

export function toSessionInfo(session: SessionRecord): SessionInfo {
  return {
    sessionId: session.id,
    cwd: session.cwd,
    title: session.title || null,
    updatedAt: session.updatedAt,
    _meta: {
      createdAt: session.createdAt,
      lastMessageAt: session.lastMessageAt,
      lastMessageSnippet: session.lastMessageSnippet,
      messageCount: session.messageCount,
      archivedAt: session.archivedAt,
      projectId: session.projectId,
      providerId: session.providerId,
      modelId: session.modelId,
      userSetName: session.userSetName,
      sessionType: session.type,
      hasRecipe: session.recipe !== undefined,
      isRunning: session.runner !== undefined && isAlive(session.runner),
    },
  }
}

export function isAlive(pid: number): boolean {
  try {
    process.kill(pid, 0)
    return true
  } catch (error) {
    return errorCode(error) === 'EPERM'
  }
}

import type { ForkSessionMeta } from '../../../protocol/acpMeta'
import { getAcpClient } from '../acp/connection'

// Requests that concern a session as a whole.

export async function renameSession(sessionId: string, title: string): Promise<void> {
  await (await getAcpClient()).qem.sessionRename_unstable({ sessionId, title })
}

export async function deleteSession(sessionId: string): Promise<void> {
  await (await getAcpClient()).connection.agent.request('session/delete', { sessionId })
}

export async function updateSessionWorkingDir(sessionId: string, workingDir: string) {
  await (await getAcpClient()).qem.sessionWorkingDirUpdate_unstable({ sessionId, workingDir })
}

/** Deletes all messages from this time on (Unix seconds). */
export async function truncateConversation(sessionId: string, truncateFrom: number) {
  await (await getAcpClient()).qem.sessionConversationTruncate_unstable({ sessionId, truncateFrom })
}

/** Copies a session, or only its messages before a time (Unix seconds). Returns the new id. */
export async function forkSession(sessionId: string, conversationBefore?: number) {
  const { qem, connection } = await getAcpClient()
  const { cwd } = (await qem.sessionInfo_unstable({ sessionId })).session
  const _meta: ForkSessionMeta | undefined =
    conversationBefore === undefined ? undefined : { conversationBefore }
  const fork = await connection.agent.request('session/fork', { sessionId, cwd, _meta })
  return fork.sessionId
}

export async function exportSession(sessionId: string, format: 'json' | 'markdown' = 'json') {
  const { qem } = await getAcpClient()
  return (await qem.sessionExport_unstable({ sessionId, format })).data
}

export async function importSession(input: string): Promise<void> {
  await (await getAcpClient()).qem.sessionImport_unstable({ input })
}

import type { McpAppRecord } from '../../../protocol/records/apps'
import { askBackend } from '../acp/askBackend'
import { getAcpClient } from '../acp/connection'

/**
 * Lists the apps of a session's extensions, or without a session the apps stored by the backend.
 */
export async function listMcpApps(sessionId?: string): Promise<McpAppRecord[]> {
  const { qem } = await getAcpClient()
  return (await qem.appsList_unstable(sessionId ? { sessionId } : {})).apps
}

export const exportMcpApp = (name: string): Promise<string> =>
  askBackend('Failed to export app', async (qem) => {
    return (await qem.appsExport_unstable({ name })).html
  })

export async function importMcpApp(html: string): Promise<void> {
  await askBackend('Failed to import app', (qem) => qem.appsImport_unstable({ html }))
}

export async function deleteMcpApp(name: string): Promise<void> {
  await askBackend('Failed to delete app', (qem) => qem.appsDelete_unstable({ name }))
}

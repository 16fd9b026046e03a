import { getAcpClient } from '../../../../core/acp/connection'
import type { MentionItem } from '../mentionItem'

export async function listAgentMentionItems(
  workingDir: string,
  sessionId?: string,
): Promise<MentionItem[]> {
  const { qem } = await getAcpClient()
  const cwd = workingDir.trim() || undefined
  const { agents } = await qem.agentMentionsList_unstable({ cwd, sessionId })
  return agents.map(({ name, description, mention }) => ({
    itemType: 'Agent',
    name,
    relativePath: name,
    extra: description,
    insertText: `${mention.trim() || `@${name}`} `,
  }))
}

import type { ToolInfo, ToolPermission } from '../../../protocol/records/tools'
import { getAcpClient } from '../../core/acp/connection'

/** An extension's tools, as loaded in a session. */
export async function fetchExtensionTools(
  sessionId: string,
  extensionName: string | null,
): Promise<ToolInfo[]> {
  const { qem } = await getAcpClient()
  return (await qem.toolsList_unstable({ sessionId, extensionName })).tools
}

export async function saveToolPermissions(toolPermissions: ToolPermission[]): Promise<void> {
  await (await getAcpClient()).qem.toolsPermissionsSet_unstable({ toolPermissions })
}

/** Returns an empty text when no sentence ends with a punctuation mark. */
export const firstSentence = (text: string): string => /^[^.?!]+[.?!]/.exec(text)?.[0] ?? ''

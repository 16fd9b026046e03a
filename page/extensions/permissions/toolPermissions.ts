import type { ToolInfo, ToolPermission } from '../../../protocol/records/tools'
import { getAcpClient } from '../../core/acp/connection'

/** What a session has loaded of an extension's tools. */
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

/** Empty for a text without an end mark. */
export const firstSentence = (text: string): string => /^[^.?!]+[.?!]/.exec(text)?.[0] ?? ''

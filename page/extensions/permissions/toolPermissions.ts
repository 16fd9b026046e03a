import type { ToolInfo, ToolPermission, ToolPermissionRule } from '../../../protocol/records/tools'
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

/** Tools that only the application itself calls, so they need no permissions. */
const toolsWithoutRules = ['platform__read_resource', 'platform__list_resources']

export const hasPermissionRule = ({ name }: ToolInfo) => !toolsWithoutRules.includes(name)

export const storedPermission = ({ permission }: ToolInfo): ToolPermissionRule =>
  permission ?? 'ask_before'

/** Returns an empty text when no sentence ends with a punctuation mark. */
export const firstSentence = (text: string): string =>
  /^[^.?!。？！]+[.?!。？！]/.exec(text)?.[0] ?? ''

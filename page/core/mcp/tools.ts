import type { ToolCallResult, ToolInfo } from '../../../protocol/records/tools'
import { getAcpClient } from '../acp/connection'

/** The backend's name for an extension's tool. Without `tool`, the prefix of all its tools. */
const extensionToolName = (extensionName: string, tool = '') => `${extensionName}__${tool}`

export async function listSessionTools(
  sessionId: string,
  extensionName?: string,
): Promise<ToolInfo[]> {
  const { tools } = await (await getAcpClient()).qem.toolsList_unstable({ sessionId })
  if (!extensionName) return tools
  return tools.filter(({ name }) => name.startsWith(extensionToolName(extensionName)))
}

export async function callExtensionTool(
  sessionId: string,
  extensionName: string,
  tool: string,
  args: Record<string, unknown> = {},
): Promise<ToolCallResult> {
  const { qem } = await getAcpClient()
  const name = extensionToolName(extensionName, tool)
  return qem.toolsCall_unstable({ sessionId, extensionName, name, arguments: args })
}

import type { McpAppSandboxRequest, McpAppSandboxResult } from '../../../bridge/records/backend'
import { errorText } from '../../errors'
import { log } from '../../log'
import { McpAppSandboxHost } from './sandboxHost'

const sandboxHost = new McpAppSandboxHost()

export async function startMcpAppSandbox(
  app: Partial<McpAppSandboxRequest> = {},
): Promise<McpAppSandboxResult> {
  try {
    return { ok: true, url: await sandboxHost.start(app) }
  } catch (error) {
    log.error('MCP App sandbox host failed', error)
    return { ok: false, reason: 'error', message: errorText(error) }
  }
}

export function refuseMcpAppSandbox(error: unknown): McpAppSandboxResult {
  log.warn('mcp-app-sandbox-start rejected', error)
  return { ok: false, reason: 'error', message: 'renderer is not authorized' }
}

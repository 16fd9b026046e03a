import type { McpAppSandboxCsp } from '../../../bridge/records/backend'
import { isRecord } from '../../core/isRecord'
import { type ReadResource, readMcpResource } from '../../core/mcp/resources'
import { resolveSandboxUrl, type Sandbox } from './resolveSandboxUrl'

export interface AppSource {
  resourceUri: string
  extensionName: string
  sessionId: string
}

export type LoadedApp =
  | {
      status: 'ready'
      html: string
      sandbox: Sandbox
      csp: McpAppSandboxCsp
      prefersBorder: boolean
    }
  | { status: 'unsupported' }
  | { status: 'noSandbox' }

const attempts = 6
const firstPauseMs = 500

/** An extension that only just starts has no resources yet, so its app gets some time. */
async function readPatiently(
  { sessionId, extensionName, resourceUri }: AppSource,
  signal: AbortSignal,
): Promise<ReadResource> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await readMcpResource(sessionId, extensionName, resourceUri)
    } catch (error) {
      signal.throwIfAborted()
      if (attempt === attempts) throw error
      const delay = firstPauseMs * 2 ** (attempt - 1)
      console.warn(
        `[McpAppRenderer] Resource fetch attempt ${attempt}/${attempts} failed, retrying in ${delay}ms:`,
        error,
      )
      await new Promise((resolve) => setTimeout(resolve, delay))
      signal.throwIfAborted()
    }
  }
}

const domainLists = ['connectDomains', 'resourceDomains', 'frameDomains', 'baseUriDomains'] as const

function readDomains(csp: unknown): McpAppSandboxCsp {
  if (!isRecord(csp)) return {}
  const lists = domainLists
    .map((name) => [name, csp[name]])
    .filter(([, list]) => Array.isArray(list))
  return Object.fromEntries(lists)
}

export async function loadApp(source: AppSource, signal: AbortSignal): Promise<LoadedApp> {
  const { text: html, _meta } = await readPatiently(source, signal)
  const ui = isRecord(_meta?.ui) ? _meta.ui : {}
  const csp = readDomains(ui.csp)
  const sandbox = await resolveSandboxUrl(csp)
  if (sandbox.ok) {
    return {
      status: 'ready',
      html,
      sandbox,
      csp,
      prefersBorder: ui.prefersBorder !== false,
    }
  }
  return { status: sandbox.reason === 'error' ? 'noSandbox' : 'unsupported' }
}

import type { McpAppSandboxCsp } from '../../../bridge/records/backend'
import { isRecord } from '../../core/isRecord'
import { recallAppDomains, rememberAppDomains } from '../../core/mcp/rememberedAppDomains'
import { type ReadResource, readMcpResource } from '../../core/mcp/resources'
import { sleep } from '../../core/sleep'
import { resolveSandboxUrl, type Sandbox } from './resolveSandboxUrl'

export interface AppSource {
  resourceUri: string
  extensionName: string
  /** Undefined until an app window has created its session. */
  sessionId?: string
  /** The app's page as last stored by the backend. */
  cachedHtml?: string
}

export interface ReadyApp {
  status: 'ready'
  html: string
  sandbox: Sandbox
  csp: McpAppSandboxCsp
  prefersBorder: boolean
}

export type LoadedApp = ReadyApp | { status: 'unsupported' } | { status: 'noSandbox' }

const maxAttempts = 6
const firstRetryDelayMs = 500

/** Retries with increasing delays: an extension that is still starting has no resources yet. */
async function readWithRetries(
  read: () => Promise<ReadResource>,
  signal: AbortSignal,
): Promise<ReadResource> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await read()
    } catch (error) {
      signal.throwIfAborted()
      if (attempt === maxAttempts) throw error
      const delay = firstRetryDelayMs * 2 ** (attempt - 1)
      console.warn(
        `[McpAppRenderer] Resource fetch attempt ${attempt}/${maxAttempts} failed, retrying in ${delay}ms:`,
        error,
      )
      await sleep(delay)
      signal.throwIfAborted()
    }
  }
}

const domainLists = ['connectDomains', 'resourceDomains', 'frameDomains', 'baseUriDomains'] as const

function readDomains(csp: unknown): McpAppSandboxCsp {
  if (!isRecord(csp)) return {}
  const lists = domainLists
    .map((name) => [name, csp[name]])
    .filter(([, list]) => Array.isArray(list) && list.length > 0)
  return Object.fromEntries(lists)
}

/** Reuses the sandbox while the security policy stays the same, so that the app isn't reloaded. */
async function findSandbox(source: AppSource, csp: McpAppSandboxCsp, shown?: LoadedApp) {
  const isSame = shown?.status === 'ready' && JSON.stringify(shown.csp) === JSON.stringify(csp)
  if (isSame) return { ok: true, sandbox: shown.sandbox } as const
  const { extensionName, resourceUri } = source
  return resolveSandboxUrl({ extensionName, resourceUri, csp })
}

async function openApp(
  source: AppSource,
  { text: html, _meta }: Pick<ReadResource, 'text' | '_meta'>,
  shown?: LoadedApp,
): Promise<LoadedApp> {
  const ui = isRecord(_meta?.ui) ? _meta.ui : {}
  const csp = readDomains(ui.csp)
  rememberAppDomains(source, csp)
  const answer = await findSandbox(source, csp, shown)
  if (!answer.ok) return { status: answer.reason === 'error' ? 'noSandbox' : 'unsupported' }
  const prefersBorder = ui.prefersBorder !== false
  return { status: 'ready', html, sandbox: answer.sandbox, csp, prefersBorder }
}

/** Yields the cached version of the app first, if there is one, and then the current one. */
export async function* loadApp(
  source: AppSource,
  shown: LoadedApp | undefined,
  signal: AbortSignal,
): AsyncGenerator<LoadedApp> {
  const { sessionId, extensionName, resourceUri, cachedHtml } = source
  let newest = shown
  if (!newest && cachedHtml) {
    newest = await openApp(source, {
      text: cachedHtml,
      _meta: { ui: { csp: recallAppDomains(source) } },
    })
    yield newest
  }
  if (!sessionId) return
  const read = () => readMcpResource(sessionId, extensionName, resourceUri)
  if (newest?.status !== 'ready') yield openApp(source, await readWithRetries(read, signal))
  else {
    try {
      yield openApp(source, await read(), newest)
    } catch (error) {
      console.warn('Failed to fetch fresh resource, using cached version:', error)
    }
  }
}

/** State of the backend behind the newest window. */
export interface BackendStatus {
  mode: 'local' | 'external'
  url: string | null
  kind: 'ok' | BackendFailureKind
  message: string | null
}

export type BackendFailureKind = 'unreachable' | 'protocol' | 'unauthorized'

/** Error text for a window whose backend has exited. Pages recognise the failure by this text. */
export const backendStoppedMessage =
  "This window's Qem backend stopped. Close this window and open a new chat to start a new backend. If this keeps happening, restart Qem Desktop."

/** The domains an MCP app may reach, one list for each purpose. */
export interface McpAppSandboxCsp {
  connectDomains?: string[]
  resourceDomains?: string[]
  frameDomains?: string[]
  baseUriDomains?: string[]
  scriptDomains?: string[]
}

export interface McpAppSandboxRequest {
  /** The page between the window and the app. */
  templateHtml: string
  /** The extension and the resource that identify the app. */
  extensionName: string
  resourceUri: string
  csp: McpAppSandboxCsp
}

export type McpAppSandboxResult =
  { ok: true; url: string } | { ok: false; reason: string; message: string }

export interface McpAdapterRequest {
  pkg: string
  version: string
  url: string
  /** Reinstalls a version that is there but broken, if its package can be downloaded. */
  afresh?: boolean
}

export interface McpAdapterResult {
  /** Path of the adapter's program. `node` is the runtime that runs it. */
  entry: string
  node: string | null
  /** Environment variables for the runtime. */
  envs: Record<string, string>
  /** Paths of other adapter versions that the backend's configuration pointed to until now. */
  rewired: string[]
}

export interface McpAdapterSelfTest {
  pkg: 'aqo-mcp' | 'hox-mcp'
  cmd: string
  args: string[]
  probeTool?: 'whoami'
}

export interface McpAdapterSelfTestResult {
  ok: boolean
  tools: string[]
  errorCode?: 'timeout' | 'spawn_failed' | 'exited' | 'init_error' | 'no_tools' | 'probe_error'
  detail?: string
  probe?: { ok: boolean; text: string }
  ms: number
}

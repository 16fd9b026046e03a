/** The backend of the latest window. */
export interface BackendStatus {
  mode: 'local' | 'external'
  url: string | null
  kind: 'ok' | BackendFailureKind
  message: string | null
}

export type BackendFailureKind = 'unreachable' | 'protocol' | 'unauthorized'

/** The failure of a window whose backend has exited. The page knows it by these words. */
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

export type McpAppSandboxResult =
  { ok: true; url: string } | { ok: false; reason: string; message: string }

export interface McpAdapterRequest {
  pkg: string
  version: string
  url: string
  /** Replaces a version that is installed and doesn't work, where the package can be had. */
  afresh?: boolean
}

export interface McpAdapterResult {
  /** The adapter's program, and the runtime that runs it. */
  entry: string
  node: string | null
  /** What the runtime needs in its environment. */
  envs: Record<string, string>
  /** Where the backend's configuration named another version of the adapter before. */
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

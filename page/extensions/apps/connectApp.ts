import { RequestError } from '@agentclientprotocol/sdk/unstable'
import {
  AppBridge,
  type McpUiDisplayMode,
  type McpUiHostContext,
  PostMessageTransport,
} from '@modelcontextprotocol/ext-apps/app-bridge'
import { mcpHostCapabilities } from '../../core/acp/mcpHostCapabilities'
import type { Sandbox } from './resolveSandboxUrl'

/** Long, because a chat can load dozens of apps at once, and one that has failed stays so. */
const readyTimeoutMs = 60_000

/** JSON-RPC error code. */
const methodNotFound = -32601

/** Handlers for an app's requests to the window. */
export interface AppRequests
  extends Pick<AppBridge, 'onopenlink' | 'oncalltool' | 'onreadresource'> {
  /** Handles `ui/message`. Takes unchecked parameters, so that errors get our own wording. */
  takeMessage: (params: unknown) => Promise<object>
  /** Returns the mode that the app gets, which may not be the requested one. */
  switchMode: (mode: McpUiDisplayMode, declaredModes: unknown) => McpUiDisplayMode
}

/** Whether the user had just clicked or typed in the app when it sent its latest message. */
export interface AppActivation {
  isActive: boolean
}

export function createAppBridge(
  hostContext: McpUiHostContext,
  { takeMessage, switchMode, ...requests }: AppRequests,
): AppBridge {
  const host = { name: 'MCP-UI Host', version: '1.0.0' }
  const bridge = new AppBridge(null, host, mcpHostCapabilities, { hostContext })
  Object.assign(bridge, requests)
  bridge.onloggingmessage = () => {}
  bridge.onrequestdisplaymode = async ({ mode }) => ({
    mode: switchMode(mode, bridge.getAppCapabilities()?.availableDisplayModes),
  })
  bridge.fallbackRequestHandler = async ({ method, params }) => {
    if (method === 'ui/message') return { ...(await takeMessage(params)) }
    throw new RequestError(methodNotFound, `Unhandled JSON-RPC method: ${method || '<unknown>'}`)
  }
  return bridge
}

/** Resolves once the sandbox page can receive messages. */
function waitForProxy(frame: HTMLIFrameElement, signal: AbortSignal): Promise<void> {
  const done = new AbortController()
  const until = { signal: AbortSignal.any([signal, done.signal]) }
  return new Promise<void>((resolve, reject) => {
    const fail = (text: string) => reject(new Error(text))
    const timer = setTimeout(
      () => fail('Timed out waiting for sandbox proxy iframe to be ready'),
      readyTimeoutMs,
    )
    done.signal.addEventListener('abort', () => clearTimeout(timer))
    signal.addEventListener('abort', () => reject(signal.reason), until)
    frame.addEventListener('error', () => fail('Failed to load sandbox proxy iframe'), until)
    addEventListener(
      'message',
      ({ source, data }) => {
        if (source !== frame.contentWindow) return
        if (data?.method === 'ui/notifications/sandbox-proxy-ready') resolve()
      },
      until,
    )
  }).finally(() => done.abort())
}

/**
 * Clicks in a cross-origin frame don't reach the window, so the sandbox page reports them: it sends
 * a boolean before each message of the app. Apps can't fake it, since the sandbox page only relays
 * objects.
 */
function trackActivation(frame: HTMLIFrameElement, activation: AppActivation, signal: AbortSignal) {
  const follow = ({ source, data }: MessageEvent) => {
    if (source === frame.contentWindow && typeof data === 'boolean') activation.isActive = data
  }
  addEventListener('message', follow, { signal })
}

type AppMessage = Parameters<NonNullable<PostMessageTransport['onmessage']>>[0]

/** Renames the fields of older apps' `ui/initialize`, which the bridge would reject. */
function upgradeLegacyMessage(message: AppMessage): AppMessage {
  if (!('method' in message) || message.method !== 'ui/initialize') return message
  const { clientInfo, capabilities = {}, ...params } = message.params ?? {}
  return { ...message, params: { appInfo: clientInfo, appCapabilities: capabilities, ...params } }
}

/** Loads the sandbox page into an iframe in `box` and connects the bridge to it. */
export async function connectApp(
  bridge: AppBridge,
  box: HTMLElement,
  { url, reportsActivation }: Sandbox,
  activation: AppActivation,
  signal: AbortSignal,
): Promise<void> {
  const frame = document.createElement('iframe')
  frame.setAttribute('sandbox', 'allow-scripts allow-same-origin allow-forms')
  // Apps must not take the focus by themselves: they could read what the user types into the composer.
  frame.allow = "focus-without-user-activation 'none'; clipboard-write"
  frame.className = 'block size-full border-0 bg-transparent'
  if (reportsActivation) trackActivation(frame, activation, signal)
  const ready = waitForProxy(frame, signal)
  frame.src = url
  box.replaceChildren(frame)
  await ready
  if (!frame.contentWindow) return
  const transport = new PostMessageTransport(frame.contentWindow, frame.contentWindow)
  await bridge.connect(transport)
  const handleMessage = transport.onmessage
  transport.onmessage = (message, extra) => handleMessage?.(upgradeLegacyMessage(message), extra)
}

import {
  AppBridge,
  type McpUiDisplayMode,
  type McpUiHostContext,
  PostMessageTransport,
} from '@modelcontextprotocol/ext-apps/app-bridge'
import { mcpHostCapabilities } from '../../core/acp/mcpHostCapabilities'
import type { Sandbox } from './resolveSandboxUrl'

const patienceMs = 10_000

/** What an app may ask of the window. */
export interface AppRequests
  extends Pick<AppBridge, 'onopenlink' | 'oncalltool' | 'onreadresource'> {
  /** What is wrong with a message is told in the window's own words. */
  takeMessage: (params: unknown) => Promise<object>
  /** Shows the app as it asks for, or not; it learns which from its next context. */
  switchMode: (mode: McpUiDisplayMode, declaredModes: unknown) => McpUiDisplayMode
}

/** Whether the user has just clicked or typed in an app, as of its latest message. */
export interface AppUse {
  isRecent: boolean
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
  bridge.fallbackRequestHandler = async ({ method, params }) =>
    method === 'ui/message'
      ? { ...(await takeMessage(params)) }
      : { status: 'error', message: `Unhandled JSON-RPC method: ${method || '<unknown>'}` }
  return bridge
}

/** Settles once the page in the frame takes messages. */
function proxyReady(frame: HTMLIFrameElement, signal: AbortSignal): Promise<void> {
  const done = new AbortController()
  const until = { signal: AbortSignal.any([signal, done.signal]) }
  return new Promise<void>((resolve, reject) => {
    const fail = (text: string) => reject(new Error(text))
    const timer = setTimeout(
      () => fail('Timed out waiting for sandbox proxy iframe to be ready'),
      patienceMs,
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
 * The window hears of no click in another origin's frame, and its own clicks are no sign of use. So
 * the sandbox page tells, by a truth value before each message: messages of apps are objects.
 */
function followUse(frame: HTMLIFrameElement, use: AppUse, signal: AbortSignal) {
  const follow = ({ source, data }: MessageEvent) => {
    if (source === frame.contentWindow && typeof data === 'boolean') use.isRecent = data
  }
  addEventListener('message', follow, { signal })
}

type AppMessage = Parameters<NonNullable<PostMessageTransport['onmessage']>>[0]

/** Apps of older versions introduce themselves in other words, which the bridge refuses. */
function modernize(message: AppMessage): AppMessage {
  if (!('method' in message) || message.method !== 'ui/initialize') return message
  const { clientInfo, capabilities = {}, ...params } = message.params ?? {}
  return { ...message, params: { appInfo: clientInfo, appCapabilities: capabilities, ...params } }
}

/** Loads the sandbox page into a frame of the box and connects the bridge with it. */
export async function connectApp(
  bridge: AppBridge,
  box: HTMLElement,
  { url, tellsUse }: Sandbox,
  use: AppUse,
  signal: AbortSignal,
): Promise<void> {
  const frame = document.createElement('iframe')
  frame.setAttribute('sandbox', 'allow-scripts allow-same-origin allow-forms')
  // What is typed in the composer must not end up in an app.
  frame.allow = "focus-without-user-activation 'none'"
  frame.className = 'block size-full border-0 bg-transparent'
  if (tellsUse) followUse(frame, use, signal)
  const ready = proxyReady(frame, signal)
  frame.src = url
  box.replaceChildren(frame)
  await ready
  if (!frame.contentWindow) return
  const transport = new PostMessageTransport(frame.contentWindow, frame.contentWindow)
  await bridge.connect(transport)
  const take = transport.onmessage
  transport.onmessage = (message, extra) => take?.(modernize(message), extra)
}

import {
  AppBridge,
  type McpUiHostContext,
  PostMessageTransport,
} from '@modelcontextprotocol/ext-apps/app-bridge'
import { mcpHostCapabilities } from '../../core/acp/mcpHostCapabilities'

const patienceMs = 10_000

/** What an app may ask of the window. */
export type AppRequests = Pick<
  AppBridge,
  'onmessage' | 'onopenlink' | 'oncalltool' | 'onreadresource'
>

export function createAppBridge(hostContext: McpUiHostContext, requests: AppRequests): AppBridge {
  const host = { name: 'MCP-UI Host', version: '1.0.0' }
  const bridge = new AppBridge(null, host, mcpHostCapabilities, { hostContext })
  Object.assign(bridge, requests)
  bridge.onloggingmessage = () => {}
  bridge.fallbackRequestHandler = async ({ method }) => ({
    status: 'error',
    message: `Unhandled JSON-RPC method: ${method || '<unknown>'}`,
  })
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

/** Loads the sandbox page into a frame of the box and connects the bridge with it. */
export async function connectApp(
  bridge: AppBridge,
  box: HTMLElement,
  url: string,
  signal: AbortSignal,
): Promise<void> {
  const frame = document.createElement('iframe')
  frame.setAttribute('sandbox', 'allow-scripts allow-same-origin allow-forms')
  frame.className = 'block size-full border-0 bg-transparent'
  const ready = proxyReady(frame, signal)
  frame.src = url
  box.replaceChildren(frame)
  await ready
  if (!frame.contentWindow) return
  await bridge.connect(new PostMessageTransport(frame.contentWindow, frame.contentWindow))
}

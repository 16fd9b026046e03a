import type { AppBridge, McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { CallToolResult } from '../../core/chat/messages'
import { type AppRequests, type AppUse, connectApp, createAppBridge } from './connectApp'
import type { LoadedApp } from './loadApp'

interface Props {
  app: Extract<LoadedApp, { status: 'ready' }>
  hostContext: McpUiHostContext
  toolInput: Record<string, unknown>
  toolResult: CallToolResult
  createRequests: (use: AppUse) => AppRequests
  onHeight: (height: number) => void
  onError: (error: unknown) => void
}

const lookMs = 5000

/** Calls back some time after the element has left the page. */
function whenGone(element: HTMLElement, callback: () => void): void {
  const timer = setInterval(() => {
    if (element.isConnected) return
    clearInterval(timer)
    callback()
  }, lookMs)
}

/** An app behind its sandbox page, told what its tool was asked and what it answered. */
export function SandboxFrame(props: Props) {
  const { app, hostContext, toolInput, toolResult, createRequests, onHeight, onError } = props
  const box = useRef<HTMLDivElement>(null)
  const isOpened = useRef(false)
  const [initialized, setInitialized] = useState<AppBridge>()

  const open = useEffectEvent(async (element: HTMLElement) => {
    const closing = new AbortController()
    const use = { isRecent: false }
    const bridge = createAppBridge(hostContext, createRequests(use))
    whenGone(element, () => {
      closing.abort()
      bridge.close().catch(() => {})
    })
    bridge.onsizechange = ({ height }) => height && onHeight(height)
    bridge.oninitialized = () => {
      setInitialized(bridge)
      const result = toolResult as Parameters<AppBridge['sendToolResult']>[0]
      bridge
        .sendToolInput({ arguments: toolInput })
        .then(() => bridge.sendToolResult(result))
        .catch(onError)
    }
    try {
      await connectApp(bridge, element, app.sandbox, use, closing.signal)
      await bridge.sendSandboxResourceReady({ html: app.html, csp: app.csp })
    } catch (error) {
      if (!closing.signal.aborted) onError(error)
    }
  })

  // Effects end while a chat is hidden. Its apps go on, so they live as long as their element.
  useEffect(() => {
    if (!box.current || isOpened.current) return
    isOpened.current = true
    void open(box.current)
  }, [])
  useEffect(() => initialized?.setHostContext(hostContext), [initialized, hostContext])

  return <div ref={box} className="size-full" />
}

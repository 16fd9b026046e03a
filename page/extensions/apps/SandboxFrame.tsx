import type { AppBridge, McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { CallToolResult } from '../../core/chat/messages'
import { type AppRequests, type AppUse, connectApp, createAppBridge } from './connectApp'
import type { ReadyApp } from './loadApp'
import type { AppDeclaration } from './modes/useDisplayModeSizing'

interface Props {
  title: string
  app: ReadyApp
  hostContext: McpUiHostContext
  toolInput?: Record<string, unknown>
  toolResult?: CallToolResult
  /** The app is alone in its window. */
  isAlone: boolean
  createRequests: (use: AppUse) => AppRequests
  onDeclared: (declaration: AppDeclaration) => void
  onHeight: (height: number) => void
  onError: (error: unknown) => void
  height: string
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

/** In a window without anything else, whatever is clicked is the app. */
const useOfWindow: AppUse = {
  get isRecent() {
    return navigator.userActivation.isActive
  },
}

/** An app behind its sandbox page, told what its tool was asked and what it answered. */
export function SandboxFrame(props: Props) {
  const { title, app, hostContext, toolInput, toolResult, isAlone, onError } = props
  const box = useRef<HTMLDivElement>(null)
  const isOpened = useRef(false)
  const sentHtml = useRef<string>(undefined)
  const [connected, setConnected] = useState<AppBridge>()
  const [initialized, setInitialized] = useState<AppBridge>()

  const open = useEffectEvent(async (element: HTMLElement) => {
    const closing = new AbortController()
    const use = isAlone && !app.sandbox.tellsUse ? useOfWindow : { isRecent: false }
    const bridge = createAppBridge(hostContext, props.createRequests(use))
    whenGone(element, () => {
      closing.abort()
      bridge.close().catch(() => {})
    })
    bridge.onsizechange = ({ height }) => height && props.onHeight(height)
    bridge.oninitialized = () => {
      setInitialized(bridge)
      props.onDeclared({
        displayModes: bridge.getAppCapabilities()?.availableDisplayModes,
        name: bridge.getAppVersion()?.name.trim(),
      })
      void tell(bridge)
    }
    try {
      await connectApp(bridge, element, app.sandbox, use, closing.signal)
      setConnected(bridge)
    } catch (error) {
      if (!closing.signal.aborted) onError(error)
    }
  })

  const tell = useEffectEvent(async (bridge: AppBridge) => {
    try {
      if (toolInput) await bridge.sendToolInput({ arguments: toolInput })
      if (toolResult)
        await bridge.sendToolResult(toolResult as Parameters<AppBridge['sendToolResult']>[0])
    } catch (error) {
      onError(error)
    }
  })

  const sendApp = useEffectEvent((bridge: AppBridge) => {
    sentHtml.current = app.html
    bridge.sendSandboxResourceReady({ html: app.html, csp: app.csp }).catch(onError)
  })

  // Effects end while a chat is hidden. Its apps go on, so they live as long as their element.
  useEffect(() => {
    if (!box.current || isOpened.current) return
    isOpened.current = true
    void open(box.current)
  }, [])
  useEffect(() => {
    const frame = box.current?.querySelector('iframe')
    if (frame) frame.title = title
  }, [title])
  useEffect(() => {
    if (connected && sentHtml.current !== app.html) sendApp(connected)
  }, [connected, app.html])
  useEffect(() => initialized?.setHostContext(hostContext), [initialized, hostContext])

  return <div ref={box} className="w-full" style={{ height: props.height }} />
}

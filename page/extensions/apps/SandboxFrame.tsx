import type { AppBridge, McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'
import { useEffect, useEffectEvent, useInsertionEffect, useRef, useState } from 'react'
import type { CallToolResult } from '../../core/chat/chatMessage'
import { shieldApp, shieldNewAreas } from './appShield'
import { type AppActivation, type AppRequests, connectApp, createAppBridge } from './connectApp'
import { announceEnd, endApp, lastAppGone } from './endApp'
import type { ReadyApp } from './loadApp'
import type { AppDeclaration } from './modes/useDisplayModeSizing'

interface Props {
  title: string
  app: ReadyApp
  hostContext: McpUiHostContext
  toolInput?: Record<string, unknown>
  toolResult?: CallToolResult
  isStandalone: boolean
  createRequests: (activation: AppActivation) => AppRequests
  onDeclared: (declaration: AppDeclaration) => void
  /** Returns whether this has changed the app's height in the conversation. */
  onHeight: (height: number) => boolean
  onError: (error: unknown) => void
  height: string
}

/** An app in its sandbox page. Receives the input and result of the tool call it belongs to. */
export function SandboxFrame(props: Props) {
  const { title, app, hostContext, toolInput, toolResult, isStandalone, onError } = props
  const box = useRef<HTMLDivElement>(null)
  const end = useRef<() => void>(undefined)
  const sentHtml = useRef<string>(undefined)
  const [connected, setConnected] = useState<AppBridge>()
  const [initialized, setInitialized] = useState<AppBridge>()

  const open = useEffectEvent(async (element: HTMLElement) => {
    const closing = new AbortController()
    // In a window that only shows the app, every click in the window is one in the app.
    const activation =
      isStandalone && !app.sandbox.reportsActivation
        ? navigator.userActivation
        : { isActive: false }
    const bridge = createAppBridge(hostContext, props.createRequests(activation))
    sentHtml.current = undefined
    end.current = () => {
      end.current = undefined
      endApp(bridge, element.querySelector('iframe')).then(() => closing.abort())
    }
    shieldApp(element)
    bridge.onsizechange = ({ height }) => {
      const hasMoved = height && props.onHeight(height) && element.checkVisibility()
      if (hasMoved && !activation.isActive) shieldNewAreas()
    }
    bridge.oninitialized = () => {
      setInitialized(bridge)
      props.onDeclared({
        displayModes: bridge.getAppCapabilities()?.availableDisplayModes,
        name: bridge.getAppVersion()?.name.trim(),
      })
      void sendToolCall(bridge)
    }
    try {
      const { signal } = closing
      // An app's stored copy can read the data of an app that it has replaced. It must be gone
      // before the current version starts, which may be allowed to send them away.
      if (isStandalone) await lastAppGone()
      signal.throwIfAborted()
      await connectApp(bridge, element, app.sandbox, activation, signal)
      setConnected(bridge)
    } catch (error) {
      if (!closing.signal.aborted) onError(error)
    }
  })

  const sendToolCall = useEffectEvent(async (bridge: AppBridge) => {
    try {
      if (toolInput) await bridge.sendToolInput({ arguments: toolInput })
      if (toolResult)
        await bridge.sendToolResult(toolResult as Parameters<AppBridge['sendToolResult']>[0])
    } catch (error) {
      onError(error)
    }
  })

  const sendApp = useEffectEvent(async (bridge: AppBridge) => {
    sentHtml.current = app.html
    // The new version replaces the running one.
    await announceEnd(bridge)
    const permissions = { clipboardWrite: {} }
    bridge.sendSandboxResourceReady({ html: app.html, csp: app.csp, permissions }).catch(onError)
  })

  useEffect(() => {
    if (box.current && !end.current) void open(box.current)
  }, [])
  // React cleans up other effects also while a chat is hidden, but its apps must keep running. The
  // cleanup of an insertion effect runs only when the component is removed.
  useInsertionEffect(() => () => end.current?.(), [])
  useEffect(() => {
    const frame = box.current?.querySelector('iframe')
    if (frame) frame.title = title
  }, [title])
  useEffect(() => {
    if (connected && sentHtml.current !== app.html) void sendApp(connected)
  }, [connected, app.html])
  useEffect(() => initialized?.setHostContext(hostContext), [initialized, hostContext])

  return <div ref={box} className="w-full" style={{ height: props.height }} />
}

import type { AppBridge, McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { CallToolResult } from '../../core/chat/messages'
import { type AppRequests, connectApp, createAppBridge } from './connectApp'
import type { LoadedApp } from './loadApp'

interface Props {
  app: Extract<LoadedApp, { status: 'ready' }>
  hostContext: McpUiHostContext
  toolInput: Record<string, unknown>
  toolResult: CallToolResult
  requests: AppRequests
  onHeight: (height: number) => void
  onError: (error: unknown) => void
}

/** An app behind its sandbox page, told what its tool was asked and what it answered. */
export function SandboxFrame(props: Props) {
  const { app, hostContext, toolInput, toolResult, requests, onHeight, onError } = props
  const box = useRef<HTMLDivElement>(null)
  const [bridge, setBridge] = useState<AppBridge>()
  const [isInitialized, setIsInitialized] = useState(false)
  const createBridge = useEffectEvent(() => createAppBridge(hostContext, requests))
  const resize = useEffectEvent((height?: number) => height && onHeight(height))
  const fail = useEffectEvent(onError)

  useEffect(() => {
    if (!box.current) return
    const closing = new AbortController()
    const created = createBridge()
    created.onsizechange = ({ height }) => resize(height)
    created.oninitialized = () => setIsInitialized(true)
    connectApp(created, box.current, app.url, closing.signal).then(
      () => !closing.signal.aborted && setBridge(created),
      (error) => !closing.signal.aborted && fail(error),
    )
    return () => {
      closing.abort()
      setBridge(undefined)
      setIsInitialized(false)
      created.close().catch(() => {})
    }
  }, [app.url])

  useEffect(() => {
    bridge?.sendSandboxResourceReady({ html: app.html, csp: app.csp }).catch((error) => fail(error))
  }, [bridge, app])

  const initialized = isInitialized ? bridge : undefined
  useEffect(() => {
    initialized?.sendToolInput({ arguments: toolInput }).catch((error) => fail(error))
  }, [initialized, toolInput])
  useEffect(() => {
    const result = toolResult as Parameters<AppBridge['sendToolResult']>[0]
    initialized?.sendToolResult(result).catch((error) => fail(error))
  }, [initialized, toolResult])
  useEffect(() => initialized?.setHostContext(hostContext), [initialized, hostContext])

  return <div ref={box} className="size-full" />
}

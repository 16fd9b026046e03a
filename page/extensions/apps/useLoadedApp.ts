import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { type AppSource, type LoadedApp, loadApp } from './loadApp'
import { mcpAppRendererMessages as messages } from './messages'

export type AppState = LoadedApp | { status: 'loading' } | { status: 'error'; message: string }

/** Loads an app and its sandbox, and reports the progress or error. */
export function useLoadedApp(source: AppSource) {
  const { sessionId } = source
  const { formatMessage } = useIntl()
  const [state, setState] = useState<AppState>({ status: 'loading' })
  const shown = useRef<LoadedApp>(undefined)
  const loadedFor = useRef<{ sessionId?: string }>(undefined)

  function showError(error: unknown) {
    console.error('[MCP App Error]:', error)
    const message = getErrorMessage(error, formatMessage(messages.failedToLoadResource))
    setState({ status: 'error', message })
  }

  const load = useEffectEvent(async (signal: AbortSignal) => {
    try {
      for await (const app of loadApp(source, shown.current, signal)) {
        if (signal.aborted) return
        shown.current = app
        setState(app)
      }
    } catch (error) {
      if (!signal.aborted) showError(error)
    }
    if (!signal.aborted) loadedFor.current = { sessionId }
  })
  useEffect(() => {
    // Effects run again when a hidden chat is shown, but its app is still loaded.
    if (loadedFor.current && loadedFor.current.sessionId === sessionId) return
    const leaving = new AbortController()
    void load(leaving.signal)
    return () => leaving.abort()
  }, [sessionId])

  return { state, showError }
}

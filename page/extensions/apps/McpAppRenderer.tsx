import { useEffect, useMemo, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { CallToolResult } from '../../core/chat/messages'
import { chatStoreReader } from '../../core/chat/store'
import { getErrorMessage } from '../../core/errors'
import { cn } from '../../ui/cn'
import { getExtensionDisplayName } from '../../ui/extensionNames'
import { createAppRequests } from './appRequests'
import { type LoadedApp, loadApp } from './loadApp'
import { mcpAppRendererMessages as messages } from './messages'
import { SandboxFrame } from './SandboxFrame'
import { resolveStructuredRefs } from './structuredRefs'
import { useHostContext } from './useHostContext'

interface Props {
  resourceUri: string
  extensionName: string
  /** Without the extension's prefix. */
  toolName: string
  sessionId: string
  toolInput: { arguments: Record<string, unknown> }
  toolResult: CallToolResult
  /** Sends a text as the user's next message. */
  append: (text: string) => void
  /** Leaves it to the user whether to send a text. */
  suggest: (text: string) => void
}

type State = LoadedApp | { status: 'loading' } | { status: 'error'; message: string }

const startHeight = 200
/** What is higher scrolls in its own frame, and the conversation stays within reach. */
const greatestHeight = 1200

/** The user interface that an extension's tool shows for its result, kept apart from the window. */
export function McpAppRenderer(props: Props) {
  const { resourceUri, extensionName, toolName, sessionId, toolInput, toolResult } = props
  const intl = useIntl()
  const [state, setState] = useState<State>({ status: 'loading' })
  const [height, setHeight] = useState(startHeight)
  const box = useRef<HTMLDivElement>(null)
  const hostContext = useHostContext({ sessionId, extensionName, toolName, box })
  const result = useMemo(
    () => resolveStructuredRefs(toolResult, chatStoreReader.getSnapshot(sessionId)?.messages ?? []),
    [toolResult, sessionId],
  )

  const showError = (error: unknown) => {
    console.error('[MCP App Error]:', error)
    const fallback = intl.formatMessage(messages.failedToLoadResource)
    setState({ status: 'error', message: getErrorMessage(error, fallback) })
  }
  const isLoaded = useRef(false)
  useEffect(() => {
    // A chat that comes back into view still has its app.
    if (isLoaded.current) return
    const leaving = new AbortController()
    const settle = (show: () => void) => {
      if (leaving.signal.aborted) return
      isLoaded.current = true
      show()
    }
    loadApp({ resourceUri, extensionName, sessionId }, leaving.signal).then(
      (app) => settle(() => setState(app)),
      (error) => settle(() => showError(error)),
    )
    return () => leaving.abort()
  }, [resourceUri, extensionName, sessionId])

  const isFailed = state.status === 'error' || state.status === 'noSandbox'
  const isReady = state.status === 'ready' && state.html !== ''
  return (
    <div
      data-testid="mcp-app"
      className={cn(
        'mt-6 mb-2 overflow-hidden',
        (state.status !== 'ready' || state.prefersBorder) &&
          'rounded-lg border border-border-primary',
        isFailed && 'border-border-danger bg-background-danger/10',
      )}
    >
      <div ref={box} style={isFailed || state.status === 'unsupported' ? undefined : { height }}>
        {isReady ? (
          <SandboxFrame
            app={state}
            hostContext={hostContext}
            toolInput={toolInput.arguments}
            toolResult={result}
            createRequests={(use) =>
              createAppRequests({
                ...props,
                use,
                invalidUrl: intl.formatMessage(messages.invalidUrl),
              })
            }
            onHeight={(wanted) => setHeight(Math.min(wanted, greatestHeight))}
            onError={showError}
          />
        ) : (
          <AppNotice state={state} result={result} />
        )}
      </div>
    </div>
  )
}

function AppNotice({ state, result }: { state: State; result: CallToolResult }) {
  const intl = useIntl()
  if (state.status === 'unsupported') return <PlainResult result={result} />
  if (state.status === 'error' || state.status === 'noSandbox') {
    const message =
      state.status === 'error' ? state.message : intl.formatMessage(messages.failedToInitSandbox)
    const missing = /Extension '(.+)' not found/.exec(message)?.[1]
    return (
      <p role="alert" className="p-4 text-sm">
        {missing
          ? intl.formatMessage(messages.extensionNotAvailable, {
              name: getExtensionDisplayName(missing, intl),
            })
          : intl.formatMessage(messages.loadFailed, { message })}
      </p>
    )
  }
  return (
    <div className="flex size-full animate-pulse items-center justify-center bg-background-secondary text-sm text-text-secondary">
      {intl.formatMessage(messages.loading)}
    </div>
  )
}

/** A window on another machine's backend has no sandbox for apps, but it has their data. */
function PlainResult({ result }: { result: CallToolResult }) {
  const { formatMessage } = useIntl()
  const texts = result.content.flatMap((item) =>
    item.type === 'text' && item.text.trim() !== '' ? [item.text] : [],
  )
  return (
    <div className="space-y-2 p-4 text-sm">
      <p className="font-medium">{formatMessage(messages.unsupportedBackendTitle)}</p>
      <p className="text-text-secondary">{formatMessage(messages.unsupportedBackendBody)}</p>
      {texts.length > 0 && (
        <pre className="max-h-96 overflow-auto whitespace-pre-wrap font-mono text-xs">
          {texts.join('\n\n')}
        </pre>
      )}
    </div>
  )
}

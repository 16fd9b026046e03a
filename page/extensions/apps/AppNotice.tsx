import { useIntl } from 'react-intl'
import type { CallToolResult } from '../../core/chat/chatMessage'
import { getExtensionDisplayName } from '../../ui/extensionNames'
import { mcpAppRendererMessages as messages } from './messages'
import type { AppState } from './useLoadedApp'

interface Props {
  state: AppState
  result?: CallToolResult
}

/** Shown in place of an app that is loading, has failed or isn't supported. */
export function AppNotice({ state, result }: Props) {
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

/** Shows a tool's result as text: apps need a sandbox, which remote backends don't offer. */
function PlainResult({ result }: Pick<Props, 'result'>) {
  const { formatMessage } = useIntl()
  const texts = (result?.content ?? []).flatMap((item) =>
    item.type === 'text' && item.text.trim() !== '' ? [item.text] : [],
  )
  return (
    <div className="space-y-2 p-4 text-sm">
      <p className="font-medium">{formatMessage(messages.unsupportedBackendTitle)}</p>
      <p className="text-text-secondary">{formatMessage(messages.unsupportedBackendBody)}</p>
      {texts.length > 0 && (
        <pre className="thin-scrollbar max-h-96 overflow-auto whitespace-pre-wrap font-mono text-xs">
          {texts.join('\n\n')}
        </pre>
      )}
    </div>
  )
}

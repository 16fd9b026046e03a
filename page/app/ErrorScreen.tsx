import { TriangleAlert } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Button } from '../ui/Button'
import { errorBoundaryMessages as messages } from './messages'

/** Replaces the whole page after an error that it can't recover from. */
export function ErrorScreen({ error }: { error: string }) {
  const { formatMessage } = useIntl()
  const version = appConfig.get('QEM_VERSION')
  return (
    <main className="flex h-dvh flex-col items-center justify-center bg-background-primary p-8">
      <div className="flex max-h-full w-full max-w-[600px] flex-col items-center gap-4 text-center">
        <div className="shrink-0 rounded-full bg-background-danger/10 p-3 text-text-danger">
          <TriangleAlert className="size-8" />
        </div>
        <h1 className="font-medium text-2xl">{formatMessage(messages.heading)}</h1>
        <p className="text-text-quiet">
          {version
            ? formatMessage(messages.errorWithVersion, { version })
            : formatMessage(messages.errorGeneric)}
        </p>
        <pre className="min-h-0 w-full overflow-auto whitespace-pre-wrap break-words rounded-lg bg-background-secondary p-4 text-left font-mono text-sm">
          {error}
        </pre>
        <Button onClick={() => hostBridge.reloadApp()}>{formatMessage(messages.reload)}</Button>
      </div>
    </main>
  )
}

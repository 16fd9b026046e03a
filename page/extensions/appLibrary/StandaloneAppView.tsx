import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { appWindowTitle } from '../../../bridge/appWindowTitle'
import { listMcpApps } from '../../core/mcp/apps'
import { McpAppRenderer } from '../apps/McpAppRenderer'
import { standaloneAppViewMessages as messages } from './messages'
import { useAppSession } from './useAppSession'

interface Props {
  resourceUri?: string
  extensionName?: string
  appName?: string
  workingDir?: string
}

const isGiven = (text?: string): text is string => !!text && text !== 'undefined'

/** An app in its own window. Shows the stored copy first, then the session's current version. */
export function StandaloneAppView({ resourceUri, extensionName, appName, workingDir }: Props) {
  const { formatMessage } = useIntl()
  useEffect(() => {
    if (appName) document.title = appWindowTitle(appName)
  }, [appName])

  if (isGiven(resourceUri) && isGiven(extensionName))
    return (
      <AppOfWindow
        resourceUri={resourceUri}
        extensionName={extensionName}
        workingDir={workingDir}
      />
    )
  return <Failure error={formatMessage(messages.missingParams)} />
}

interface AppProps {
  resourceUri: string
  extensionName: string
  workingDir?: string
}

function AppOfWindow({ resourceUri, extensionName, workingDir }: AppProps) {
  const { formatMessage } = useIntl()
  const { sessionId, error } = useAppSession(workingDir)
  const cachedHtml = useCachedHtml(resourceUri, extensionName)
  if (cachedHtml || sessionId)
    return (
      <McpAppRenderer
        resourceUri={resourceUri}
        extensionName={extensionName}
        sessionId={sessionId}
        cachedHtml={cachedHtml}
        displayMode="standalone"
      />
    )
  if (error) return <Failure error={error} />
  return (
    <p role="status" className="m-auto text-sm text-text-quiet">
      {formatMessage(messages.initializing)}
    </p>
  )
}

function useCachedHtml(resourceUri: string, extensionName: string) {
  const [html, setHtml] = useState<string>()
  useEffect(() => {
    listMcpApps().then(
      (apps) => {
        const app = apps.find(
          ({ uri, mcpServers }) => uri === resourceUri && mcpServers.includes(extensionName),
        )
        setHtml(app?.text ?? undefined)
      },
      (error) => console.warn('Failed to load cached HTML:', error),
    )
  }, [resourceUri, extensionName])
  return html
}

const Failure = ({ error }: { error: string }) => (
  <div role="alert" className="m-auto flex flex-col items-center gap-2 p-8 text-center">
    <h1 className="font-medium text-lg">{useIntl().formatMessage(messages.failedToLoad)}</h1>
    <p className="text-sm text-text-quiet [overflow-wrap:anywhere]">{error}</p>
  </div>
)

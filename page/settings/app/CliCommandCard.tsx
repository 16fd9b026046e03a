import { CircleAlert, CircleCheck, LoaderCircle, Terminal } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import type { CliCommandStatus } from '../../../bridge/records/updates'
import { compareVersions } from '../../../bridge/versions'
import { getErrorMessage } from '../../core/errors'
import { Button } from '../../ui/Button'
import { describeNetworkError } from '../describeNetworkError'
import { cliCommandMessages as messages } from './messages'

type Action = () => Promise<{ ok: boolean; error?: string }>

/** Shows the state of the `qem` terminal command, and installs, updates or removes it. */
export function CliCommandCard() {
  const { formatMessage } = useIntl()
  const [status, setStatus] = useState<CliCommandStatus>()
  const [isBusy, setIsBusy] = useState(false)
  const [error, setError] = useState<string>()
  const [isNew, setIsNew] = useState(false)

  const readStatus = () =>
    hostBridge
      .getCliCommandStatus()
      .then(setStatus, (failure) => setError(getErrorMessage(failure)))
  useEffect(() => void readStatus(), [])

  async function run(action: Action, failure: string) {
    setIsBusy(true)
    setError(undefined)
    const result = await action().catch((thrown) => ({ ok: false, error: getErrorMessage(thrown) }))
    if (!result.ok) setError(describeNetworkError(result.error || failure, failure))
    await readStatus()
    setIsBusy(false)
    return result.ok
  }
  async function install() {
    if (await run(hostBridge.installCliCommand, 'Installation failed')) setIsNew(true)
  }
  async function remove() {
    await run(hostBridge.uninstallCliCommand, 'Removal failed')
    setIsNew(false)
  }

  if (!status) return error ? <Failure text={error} /> : null
  const { state, version, latestVersion, conflict } = status
  const isOutdated = Boolean(version && latestVersion && compareVersions(latestVersion, version))
  const canInstall = state === 'dev' || (state === 'not-installed' && !conflict)

  return (
    <div className="flex flex-wrap items-center justify-between gap-4">
      <div className="flex min-w-0 flex-1 basis-72 flex-col gap-1 text-sm">
        {state === 'dev' ? (
          <p className="flex items-center gap-2">
            <CircleAlert className="size-4 shrink-0 text-text-quiet" />
            {formatMessage(messages.devHint)}
          </p>
        ) : (
          <>
            <h3 className="flex items-center gap-2">
              <Terminal className="size-4 shrink-0" />
              {formatMessage(messages.title)}
            </h3>
            <p className="text-text-quiet text-xs">{formatMessage(messages.description)}</p>
          </>
        )}
        <Details status={status} isOutdated={isOutdated} />
        {isNew && !error && <Note tone="success">{formatMessage(messages.newTerminalHint)}</Note>}
        {error && <Failure text={error} />}
      </div>
      {state !== 'flatpak' && (
        <div className="flex items-center gap-2">
          {isBusy && <LoaderCircle role="status" className="size-4 animate-spin text-text-quiet" />}
          {canInstall && (
            <Button size="sm" disabled={isBusy} onClick={install}>
              {formatMessage(messages.install)}
            </Button>
          )}
          {state === 'installed' && isOutdated && (
            <Button size="sm" disabled={isBusy} onClick={install}>
              {formatMessage(messages.update)}
            </Button>
          )}
          {state === 'installed' && (
            <Button variant="outline" size="sm" disabled={isBusy} onClick={remove}>
              {formatMessage(messages.uninstall)}
            </Button>
          )}
        </div>
      )}
    </div>
  )
}

function Details({ status, isOutdated }: { status: CliCommandStatus; isOutdated: boolean }) {
  const { formatMessage } = useIntl()
  const { state, target = '', version, latestVersion, conflict, alias } = status
  if (state === 'flatpak')
    return (
      <Note>
        {formatMessage(messages.flatpakHint)}
        <Code>{alias}</Code>
      </Note>
    )
  if (state === 'not-installed' && conflict)
    return <Note tone="warning">{formatMessage(messages.conflict, { target: conflict })}</Note>
  if (state !== 'installed') return null
  return (
    <>
      <p title={target} className="flex items-center gap-2 text-xs">
        <CircleCheck className="size-4 shrink-0 text-text-success" />
        <span className="truncate">{formatMessage(messages.installedAt, { target })}</span>
      </p>
      {version &&
        (isOutdated ? (
          <Note tone="warning">
            {formatMessage(messages.outdated, { version, latest: latestVersion })}
          </Note>
        ) : (
          <Note>{formatMessage(messages.upToDate, { version })}</Note>
        ))}
      {target.includes('.local/bin') && (
        <Note tone="warning">
          {/* Every second piece was between backquotes and is code. */}
          {formatMessage(messages.pathHint)
            .split('`')
            .map((piece, index) => (index % 2 === 1 ? <Code key={piece}>{piece}</Code> : piece))}
        </Note>
      )}
    </>
  )
}

/** Used as background tints, as text in these colours would be hard to read. */
const tones = {
  quiet: 'text-text-quiet',
  warning: 'rounded bg-background-warning/25 px-2 py-1',
  success: 'rounded bg-background-success/30 px-2 py-1',
}

const Note = ({ tone = 'quiet', children }: { tone?: keyof typeof tones; children: ReactNode }) => (
  <p className={`text-xs [overflow-wrap:anywhere] ${tones[tone]}`}>{children}</p>
)

const Code = ({ children }: { children: ReactNode }) => (
  <code className="rounded bg-background-secondary px-1 py-0.5 font-mono text-text-primary">
    {children}
  </code>
)

const Failure = ({ text }: { text: string }) => (
  <p role="alert" title={text} className="flex items-center gap-2 text-text-danger text-xs">
    <CircleAlert className="size-4 shrink-0" />
    <span className="line-clamp-2 [overflow-wrap:anywhere]">{text}</span>
  </p>
)

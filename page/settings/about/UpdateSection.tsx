/*
 * Renders the update controls around one updater object that lives as long as the component. The
 * buttons call the updater's check, download and install; the updater changes its store, and the
 * new state comes back through useStore to decide which texts, buttons and progress bar appear.
 * Only the busy flag of the install button is kept here. The status line gets the whole state and
 * derives its text and icon from it.
 */
import { CircleCheck, CircleX, Download, LoaderCircle } from 'lucide-react'
import { useEffect, useState } from 'react'
import { type IntlShape, useIntl } from 'react-intl'
import { useStore } from '../../core/store'
import { changelog } from '../../shell/notices/AppUpdateToasts'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import { LinkButton } from '../../ui/LinkButton'
import { Bar } from '../Bar'
import { updateSectionMessages as messages } from './messages'
import { createUpdateStatus } from './updateStatus'

/**
 * Derived from what the updater's get() returns, so a change to the state's shape in updateStatus
 * reaches the helpers below without a second declaration.
 */
type State = ReturnType<ReturnType<typeof createUpdateStatus>['get']>

/** Shows the running version, and checks for, downloads and installs updates. */
export function UpdateSection() {
  const { formatMessage } = useIntl()
  // The factory is passed uncalled, so React runs it for the initial state only. Calling it on
  // each render would create a new store with no listener and no history.
  const [updater] = useState(createUpdateStatus)
  const state = useStore(updater)
  // follow returns its own stop function, which React runs as the effect's cleanup on unmount. It
  // can be passed unbound because it doesn't use "this".
  useEffect(updater.follow, [updater])

  const [isInstalling, setInstalling] = useState(false)
  // A rejected answer from the host becomes an error state inside the updater, so the await also
  // returns then and the busy flag is cleared.
  async function install() {
    setInstalling(true)
    await updater.install()
    setInstalling(false)
  }

  // isUpdateAvailable has three values: undefined means not known yet. The "up to date" note
  // therefore compares with false, so that it doesn't appear before there is an answer.
  const { status, isUpdateAvailable, latestVersion: version, progress } = state
  const currentVersion = hostBridge.getVersion()
  // Checking is possible when idle or after an error, and blocked during a check, a download, a
  // short success message or once an update is ready. The download button needs the idle state and
  // a known update.
  const isIdle = status === 'idle'
  return (
    <div className="flex flex-col items-start gap-4 text-sm">
      <div className="flex flex-wrap items-end gap-x-4 gap-y-1">
        <div>
          <p className="font-mono text-2xl">{currentVersion || formatMessage(messages.loading)}</p>
          <p className="text-text-quiet text-xs">{formatMessage(messages.currentVersion)}</p>
        </div>
        {isUpdateAvailable && version && (
          <p className="flex items-center gap-2">
            {formatMessage(messages.versionAvailable, { version })}
            <LinkButton href={changelog}>{formatMessage(messages.viewReleaseNotes)}</LinkButton>
          </p>
        )}
        {currentVersion && isUpdateAvailable === false && (
          <p className="text-text-quiet">{formatMessage(messages.upToDate)}</p>
        )}
      </div>
      <div className="flex flex-wrap items-center gap-x-2 gap-y-3">
        <Button
          variant="outline"
          size="sm"
          disabled={!isIdle && status !== 'error'}
          onClick={() => updater.check()}
        >
          {formatMessage(messages.checkForUpdates)}
        </Button>
        {isUpdateAvailable && isIdle && (
          <Button size="sm" onClick={() => updater.download()}>
            {formatMessage(messages.downloadNow)}
          </Button>
        )}
        {status === 'ready' && (
          <BusyButton size="sm" isBusy={isInstalling} onClick={install}>
            {formatMessage(messages.installAndRestart)}
          </BusyButton>
        )}
        <StatusLine {...state} />
      </div>
      {status === 'downloading' && (
        <div className="w-full max-w-sm">
          <p className="mb-1 flex justify-between text-text-quiet text-xs">
            {formatMessage(messages.downloadingUpdate)}
            <span>{progress}%</span>
          </p>
          <Bar
            share={progress / 100}
            role="progressbar"
            aria-label={formatMessage(messages.downloadingUpdate)}
            aria-valuenow={progress}
          />
        </div>
      )}
      {isUpdateAvailable && (isIdle || status === 'checking') && (
        <p className="text-text-quiet text-xs">{formatMessage(messages.autoDownload)}</p>
      )}
    </div>
  )
}

/**
 * The paragraph with the status role stays in the page even without text, because screen readers
 * announce changes inside a live region that already exists. The icon appears only together with a
 * text.
 */
function StatusLine(state: State) {
  const text = describeStatus(state, useIntl())
  return (
    <p role="status" className="flex items-center gap-2 px-2 [overflow-wrap:anywhere]">
      {text && <StatusIcon {...state} />}
      {text}
    </p>
  )
}

function describeStatus(state: State, { formatMessage }: IntlShape): string | undefined {
  const { status, isUpdateAvailable, latestVersion: version, error, progress } = state
  switch (status) {
    case 'checking':
      return formatMessage(messages.checking)
    case 'downloading':
      return formatMessage(messages.downloadingProgress, { percent: progress })
    case 'ready':
      return formatMessage(messages.downloadReady)
    case 'success':
      // The updater enters "success" when it knows of no update, but an update-available event can
      // set the flag while the message still shows. The text then changes with it.
      return formatMessage(isUpdateAvailable ? messages.updateAvailable : messages.latestVersion)
    case 'error':
      return error || 'An error occurred'
    case 'idle':
      // Without a known update the idle state has no text, which also hides the icon.
      return isUpdateAvailable ? formatMessage(messages.versionIsAvailable, { version }) : undefined
  }
}

/**
 * The idle case draws the download symbol, since an idle line is visible only when an update is
 * available.
 */
function StatusIcon({ status }: State) {
  switch (status) {
    case 'checking':
    case 'downloading':
      return <LoaderCircle className="size-4 shrink-0 animate-spin text-text-quiet" />
    case 'ready':
      return <CircleCheck className="size-4 shrink-0 text-text-info" />
    case 'success':
      return <CircleCheck className="size-4 shrink-0 text-text-success" />
    case 'error':
      return <CircleX className="size-4 shrink-0 text-text-danger" />
    case 'idle':
      return <Download className="size-4 shrink-0" />
  }
}

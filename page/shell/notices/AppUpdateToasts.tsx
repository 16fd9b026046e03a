import { useState } from 'react'
import { useIntl } from 'react-intl'
import { type ToastOptions, toast } from 'react-toastify'
import * as buildSettings from '../../../bridge/buildSettings'
import { getErrorMessage } from '../../core/errors'
import { useHostEvent } from '../../core/hooks/useHostEvent'
import { isRecord } from '../../core/isRecord'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import { toastDefaults } from '../../ui/toasts/showToast'
import { ToastText } from '../../ui/toasts/ToastText'
import { appUpdateMessages as messages } from './messages'

export const changelog = `${buildSettings.productSite}/qem/#changelog`

const staysUntilAnswered: ToastOptions = {
  autoClose: false,
  closeOnClick: false,
  closeButton: false,
  draggable: false,
}

/** Shows a notice when an update is downloading, and asks when to install it. */
export function AppUpdateToasts() {
  useHostEvent('updater-event', (_event, { event, data }) => {
    const { version: given, autoDownload, silent } = isRecord(data) ? data : {}
    const version = typeof given === 'string' ? given : ''
    // The id prevents a second toast for the same version.
    if (event === 'update-available' && autoDownload && version) {
      const toastId = `update-available-${version}`
      toast.info(<UpdateOnItsWay version={version} />, {
        ...toastDefaults,
        toastId,
        autoClose: 8000,
      })
    }
    if (event === 'update-downloaded' && !silent) {
      const toastId = `update-ready-${version}`
      const close = () => toast.dismiss(toastId)
      const notice = <UpdateReady version={version} onDone={close} />
      toast(notice, { ...toastDefaults, ...staysUntilAnswered, toastId })
    }
  })
  return null
}

function ReleaseNotesButton() {
  const { formatMessage } = useIntl()
  return (
    <Button
      variant="link"
      size="xs"
      className="px-0 text-inherit underline"
      onClick={() => void hostBridge.openExternal(changelog)}
    >
      {formatMessage(messages.viewReleaseNotes)} ↗
    </Button>
  )
}

function UpdateOnItsWay({ version }: { version: string }) {
  const { formatMessage } = useIntl()
  const title = formatMessage(messages.availableTitle, { version })
  return (
    <div>
      <ToastText title={title} msg={formatMessage(messages.availableBody)} />
      <ReleaseNotesButton />
    </div>
  )
}

function UpdateReady({ version, onDone }: { version: string; onDone: () => void }) {
  const { formatMessage } = useIntl()
  const title = formatMessage(messages.readyTitle, { version })

  function snooze() {
    hostBridge.snoozeUpdate().catch(() => {})
    onDone()
  }

  // On macOS the new version is copied before the application quits, which takes a while.
  const [isInstalling, setInstalling] = useState(false)
  async function install() {
    setInstalling(true)
    const { error } = await hostBridge
      .installUpdate()
      .catch((failure: unknown) => ({ error: getErrorMessage(failure) }))
    setInstalling(false)
    if (!error) return onDone()
    const failed = <ToastText title={formatMessage(messages.installFailedTitle)} msg={error} />
    toast.error(failed, { ...toastDefaults, autoClose: 6000 })
  }

  return (
    <div className="w-full">
      <ToastText title={title} msg={formatMessage(messages.readyBody)} />
      <div className="mt-2 flex items-center gap-2">
        <ReleaseNotesButton />
        <Button
          variant="ghost"
          size="sm"
          className="ml-auto text-inherit hover:bg-transparent hover:underline"
          onClick={snooze}
        >
          {formatMessage(messages.installLater)}
        </Button>
        <BusyButton variant="secondary" size="sm" isBusy={isInstalling} onClick={install}>
          {formatMessage(messages.installNow)}
        </BusyButton>
      </div>
    </div>
  )
}

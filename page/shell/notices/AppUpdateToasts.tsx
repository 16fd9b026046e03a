import { type ToastOptions, toast } from 'react-toastify'
import { isRecord } from '../../core/isRecord'
import { useHostEvent } from '../../core/useHostEvent'
import { toastDefaults } from '../../ui/toasts/showToast'
import { UpdateOnItsWay, UpdateReady } from './UpdateNotices'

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

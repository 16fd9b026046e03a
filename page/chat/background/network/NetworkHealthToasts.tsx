import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { toast } from 'react-toastify'
import { reconnectAcpNow } from '../../../core/acp/connection'
import { type NetworkStatus, subscribeNetworkStatus } from '../../../core/network/networkStatus'
import { showSuccessToast, toastDefaults } from '../../../ui/toasts/showToast'
import { ToastText } from '../../../ui/toasts/ToastText'
import { networkHealthMessages as messages } from './messages'

const toastId = 'network-offline'

/** Shows when the network is lost and restored, and then reconnects to the backend. */
export function NetworkHealthToasts() {
  const { formatMessage } = useIntl()
  const tell = useEffectEvent((status: NetworkStatus) => {
    if (status === 'offline') {
      const text = {
        title: formatMessage(messages.offlineTitle),
        msg: formatMessage(messages.offlineBody),
      }
      toast.warning(<ToastText {...text} />, { ...toastDefaults, toastId, autoClose: false })
      return
    }
    toast.dismiss(toastId)
    showSuccessToast({
      title: formatMessage(messages.restoredTitle),
      msg: formatMessage(messages.restoredBody),
      toastOptions: { autoClose: 4000 },
    })
    reconnectAcpNow()
  })
  useEffect(() => subscribeNetworkStatus((status) => tell(status)), [])
  return null
}

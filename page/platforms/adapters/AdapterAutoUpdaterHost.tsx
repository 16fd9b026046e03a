import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { showSuccessToast } from '../../ui/toasts/showToast'
import { useAqoBackend } from '../useAqoBackend'
import { adapterAutoUpdaterMessages as messages } from './messages'
import { updateAdapters } from './updateAdapters'
import { repeatUpdates } from './updateInterval'

/** Updates the agent's platform tools in the background while the window is open. */
export function AdapterAutoUpdaterHost() {
  const { formatMessage } = useIntl()
  const isAqoBackend = useAqoBackend()
  const config = useConfig()

  const update = useEffectEvent(async () => {
    const count = await updateAdapters(config)
    if (count === 0) return
    showSuccessToast({
      title: formatMessage(messages.updatedTitle),
      msg: formatMessage(messages.updatedBody, { count }),
      toastOptions: { autoClose: 8000 },
    })
  })

  useEffect(() => (isAqoBackend ? repeatUpdates(() => update()) : undefined), [isAqoBackend])
  return null
}

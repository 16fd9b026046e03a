import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { getUserFacingErrorText } from '../../core/errors'
import { showErrorToast } from '../../ui/toasts/showToast'
import { extensionsViewMessages as messages } from './messages'

/** The configured extensions, reloaded on mount, since other windows and the agent can add some. */
export function useFreshExtensions() {
  const { formatMessage } = useIntl()
  const { extensionsList, getExtensions } = useConfig()
  const [isLoading, setIsLoading] = useState(true)

  const load = useEffectEvent(async () => {
    try {
      await getExtensions(true)
    } catch (error) {
      console.error('Failed to load extensions:', error)
      showErrorToast({ title: formatMessage(messages.heading), msg: getUserFacingErrorText(error) })
    }
    setIsLoading(false)
  })
  useEffect(() => void load(), [])
  return { extensions: extensionsList, isLoading: isLoading && extensionsList.length === 0 }
}

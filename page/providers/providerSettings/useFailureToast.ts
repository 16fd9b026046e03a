import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { showErrorToast } from '../../ui/toasts/showToast'
import { providerConfigurationModalMessages as messages } from './messages'

/** Shows errors that occur while no dialog is open. */
export function useFailureToast() {
  const { formatMessage } = useIntl()
  return (error: unknown) => {
    showErrorToast({ title: formatMessage(messages.errorTitle), msg: getErrorMessage(error) })
  }
}

import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { showErrorToast } from '../../ui/toasts/showToast'
import { providerConfigurationModalMessages as messages } from './messages'

/** For what fails while no dialog is there to say so. */
export function useFailureToast() {
  const { formatMessage } = useIntl()
  return (error: unknown) => {
    showErrorToast({ title: formatMessage(messages.errorTitle), msg: getErrorMessage(error) })
  }
}

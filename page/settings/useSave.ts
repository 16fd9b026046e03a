import { useIntl } from 'react-intl'
import { getErrorMessage } from '../core/errors'
import { showErrorToast } from '../ui/toasts/showToast'
import { saveMessages as messages } from './messages'

/**
 * Makes the function by which settings are stored: `await save('Turns', () => upsert(key, 5))`. It
 * never fails. It tells the user when the write did, by the setting's name, and answers false.
 */
export function useSave() {
  const { formatMessage } = useIntl()
  return async (name: string, write: () => Promise<unknown>): Promise<boolean> => {
    try {
      await write()
      return true
    } catch (error) {
      console.error('Failed to save config:', name, error)
      showErrorToast({
        title: formatMessage(messages.saveFailed),
        msg: formatMessage(messages.saveFailedMsg, { name }),
        traceback: getErrorMessage(error),
      })
      return false
    }
  }
}

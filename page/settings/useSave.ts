import { useIntl } from 'react-intl'
import { getErrorMessage } from '../core/errors'
import { showErrorToast } from '../ui/toasts/showToast'
import { saveMessages as messages } from './messages'

/**
 * Returns a function that stores a setting: `await save('Turns', () => upsert(key, 5))`. On failure
 * it shows a notice with the setting's name and returns false; it never throws.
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

/*
 * Forks a session on the backend and reports the outcome in a toast. The returned flag is true
 * while a fork is running, and the menu uses it to disable its item and show a spinner.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { getErrorMessage } from '../../core/errors'
import { forkSession } from '../../core/session/sessionOperations'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { sessionActionsHeaderMessages as messages } from './messages'

/** Duplicates a session. Ignores further calls until the copy is finished. */
export function useDuplicate(sessionId: string) {
  const { formatMessage } = useIntl()
  const [isDuplicating, setIsDuplicating] = useState(false)

  async function duplicate() {
    if (isDuplicating) return
    setIsDuplicating(true)
    try {
      await forkSession(sessionId)
      // Reached only if the fork succeeded, as a failure goes straight to the catch block.
      dispatchAppEvent(AppEvents.SESSION_CREATED)
      showSuccessToast({ msg: formatMessage(messages.duplicated) })
    } catch (error) {
      const reason = getErrorMessage(error, 'Unknown error')
      showErrorToast({ msg: formatMessage(messages.duplicateFailed, { error: reason }) })
    } finally {
      // Runs after a failure too, so that the user can try again.
      setIsDuplicating(false)
    }
  }

  return { duplicate, isDuplicating }
}

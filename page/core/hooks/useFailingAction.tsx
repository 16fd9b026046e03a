import { useState } from 'react'
import { ErrorText } from '../../ui/ErrorText'
import { showErrorToast } from '../../ui/toasts/showToast'
import { getErrorMessage } from '../errors'
import { useIsShown } from './useIsShown'

/**
 * Runs the action of a dialog and provides the error text to show when it fails. If the user has
 * closed the dialog meanwhile, a toast shows the error.
 */
export function useFailingAction() {
  const [isRunning, setIsRunning] = useState(false)
  const [error, setError] = useState<string>()
  const isShown = useIsShown()

  async function run(action: () => Promise<void>) {
    setIsRunning(true)
    setError(undefined)
    try {
      await action()
    } catch (error) {
      const msg = getErrorMessage(error)
      if (isShown.current) setError(msg)
      else showErrorToast({ msg })
    } finally {
      setIsRunning(false)
    }
  }

  const failure = error && <ErrorText>{error}</ErrorText>
  return { run, isRunning, failure }
}

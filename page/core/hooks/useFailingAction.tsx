import { useState } from 'react'
import { ErrorText } from '../../ui/ErrorText'
import { getErrorMessage } from '../errors'

/** Runs the action of a dialog and provides the error text to show when it fails. */
export function useFailingAction() {
  const [isRunning, setIsRunning] = useState(false)
  const [error, setError] = useState<string>()

  async function run(action: () => Promise<void>) {
    setIsRunning(true)
    setError(undefined)
    try {
      await action()
    } catch (error) {
      setError(getErrorMessage(error))
    } finally {
      setIsRunning(false)
    }
  }

  const failure = error && <ErrorText>{error}</ErrorText>
  return { run, isRunning, failure }
}

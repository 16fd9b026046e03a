import { useState } from 'react'
import { useIntl } from 'react-intl'
import { aqoErrorText } from './aqoErrorText'

/** Called with the error of a failed attempt, and without one when the next attempt begins. */
export type OnError = (error?: string) => void

/** Runs an attempt unless another is still running. */
export function useAttempt(onError: OnError) {
  const intl = useIntl()
  const [isRunning, setIsRunning] = useState(false)

  async function run(attempt: () => Promise<unknown>) {
    if (isRunning) return
    setIsRunning(true)
    onError()
    await attempt().catch((error) => onError(aqoErrorText(error, intl)))
    setIsRunning(false)
  }
  return { isRunning, run }
}

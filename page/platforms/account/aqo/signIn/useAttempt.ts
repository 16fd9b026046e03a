import { useState } from 'react'
import { useIntl } from 'react-intl'
import { aqoErrorText } from './aqoErrorText'

/** Receives what went wrong, and nothing when a new attempt begins. */
export type TellError = (error?: string) => void

/** Runs one attempt at a time. */
export function useAttempt(tell: TellError) {
  const intl = useIntl()
  const [isRunning, setIsRunning] = useState(false)

  async function run(attempt: () => Promise<unknown>) {
    if (isRunning) return
    setIsRunning(true)
    tell()
    await attempt().catch((error) => tell(aqoErrorText(error, intl)))
    setIsRunning(false)
  }
  return { isRunning, run }
}

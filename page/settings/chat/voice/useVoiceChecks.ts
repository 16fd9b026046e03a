/*
 * Runs a dictation or speech check that the caller supplies and keeps its outcome in state. A run
 * clears the old result, waits for the latest settings change, and turns both a failed answer and
 * a rejected call into one result.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { kestroVoiceMessages as messages } from './messages'
import type { VoiceSettings } from './useVoiceSettings'

type Answer = { success: true } | { success: false; error: string }

export type Check = 'asr' | 'tts'

/** Tests the voice services, one at a time, after pending changes of the settings are stored. */
export function useVoiceChecks(
  { waitForChanges }: VoiceSettings,
  checks: Record<Check, () => Promise<Answer>>,
) {
  const { formatMessage } = useIntl()
  const [running, setRunning] = useState<Check>()
  const [result, setResult] = useState<{ check: Check; error?: string }>()

  async function run(check: Check) {
    setRunning(check)
    setResult(undefined)
    await waitForChanges()
    const answer = await checks[check]().catch((error) => ({
      success: false as const,
      error: getErrorMessage(error),
    }))
    // A missing error means success, so a failure with an empty text gets a general message
    // instead.
    const error = answer.success ? undefined : answer.error || formatMessage(messages.loadFailed)
    setResult({ check, error })
    setRunning(undefined)
  }
  return { running, result, run }
}

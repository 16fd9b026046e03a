import { useEffect, useState } from 'react'
import type { DownloadProgress, LocalWhisperModel } from '../../../../protocol/records/dictation'
import {
  cancelDictationDownload,
  downloadDictationModel,
  getDictationDownloadProgress,
} from '../../../core/dictation'
import { getErrorMessage } from '../../../core/errors'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { repeat } from '../../../core/repeat'

const pollMs = 500

/**
 * Follows the download of a model, also when another window started it. `onChange` reloads the list
 * of models.
 */
export function useModelDownload(
  { id, downloadInProgress }: LocalWhisperModel,
  onChange: () => Promise<void>,
) {
  const [progress, setProgress] = useState<DownloadProgress>()
  const [error, setError] = useState<string>()
  /**
   * Started in this window. Needed for downloads that fail before the list of models shows them.
   */
  const [isStarted, setIsStarted] = useState(false)
  const isRunning = isStarted || downloadInProgress
  const reload = useStableCallback(onChange)

  useEffect(() => {
    if (!isRunning) return
    const stop = repeat(async (signal) => {
      const answer = await getDictationDownloadProgress(id).catch(() => undefined)
      if (signal.aborted) return 0
      // Undefined means that the request failed, so try again; null means that no download runs.
      if (answer === undefined) return pollMs
      if (answer) setProgress(answer)
      if (answer?.status === 'failed') setError(answer.error ?? undefined)
      if (answer && !['completed', 'failed'].includes(answer.status)) return pollMs
      stop()
      await reload()
      setIsStarted(false)
      return 0
    })
    return stop
  }, [id, isRunning, reload])

  async function change(failure: string, work: (id: string) => Promise<void>) {
    setError(undefined)
    try {
      await work(id)
      setProgress(undefined)
    } catch (reason) {
      console.error(failure, reason)
      setError(getErrorMessage(reason))
    }
    await reload()
  }
  return {
    isRunning,
    progress,
    error,
    start: () =>
      change('Failed to start download:', async (id) => {
        await downloadDictationModel(id)
        setIsStarted(true)
      }),
    cancel: () =>
      change('Failed to cancel download:', async (id) => {
        await cancelDictationDownload(id)
        setIsStarted(false)
      }),
  }
}
